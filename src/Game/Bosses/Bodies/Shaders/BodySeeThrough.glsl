// Makes a body in front of the hero transparent around him: its art pixels disappear one by one. Overlapping parts of the body lose the same pixels.
// The opening is so wide that the player sees the warnings on the ground around the hero's feet and a way out of them.
uniform vec2 _XrayCenter;
uniform float _XrayRadius = 0.9;

const float DotsPerUnit = 43.2;

// Returns how far the body must open, from 0 to 1, until this art pixel disappears. The pattern repeats every 4 by 4 pixels.
float late(vec2 dot) {
    vec2 at = mod(dot, 4.0), fine = mod(at, 2.0), rough = floor(at / 2.0);
    float a = mod(2.0 * fine.x + 3.0 * fine.y, 4.0), b = mod(2.0 * rough.x + 3.0 * rough.y, 4.0);
    return (4.0 * a + b + 0.5) / 16.0;
}

void main() {
    vec4 color = picture(uv) * tint;
    float open = 0.85 * (1.0 - smoothstep(1.2, 3.0, distance(spot, _XrayCenter - vec2(0.0, 0.3)) / _XrayRadius));
    color.a *= step(open, late(floor(spot * DotsPerUnit)));
    paint(vec4(color.rgb + fill.rgb, color.a));
}
