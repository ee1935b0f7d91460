// A body that stands before the hero opens around him, dot by dot, so that limbs over limbs thin out alike. It opens so
// wide that he sees the warnings on the ground around his feet and a way out of them.
uniform vec2 _XrayCenter;
uniform float _XrayRadius = 0.9;

const float DotsPerUnit = 43.2;

// How late a dot of a square of four by four goes.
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
