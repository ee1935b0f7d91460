// The hero seen through a wall, clearest in a circle around him.
uniform sampler2D _Hero;    // as he was drawn, multiplied by its alpha
uniform float _Alpha = 0.1;
uniform vec2 _XrayCenter;
uniform float _XrayRadius = 0.9;
uniform float _XraySoft = 0.4;
uniform float _XrayMinAlpha = 0.5;

void main() {
    vec4 color = texture(_Hero, uv2);
    color.rgb /= max(color.a, 1.0 / 255.0);
    // His shadow belongs to the ground behind the wall: it's faint, he isn't.
    color.a *= smoothstep(0.4, 0.6, color.a);
    float inside = 1.0 - smoothstep(_XrayRadius - _XraySoft, _XrayRadius, distance(spot, _XrayCenter));
    paint(vec4(color.rgb, color.a * _Alpha * mix(_XrayMinAlpha, 1.0, inside)));
}
