// Draws the hero through whatever covers him, clearest in a circle around him, and an outline around his shape.
uniform sampler2D _Hero;    // the hero, premultiplied by his alpha
uniform float _Alpha = 0.1;
uniform float _Rim = 0.0;
uniform vec2 _XrayCenter;
uniform float _XrayRadius = 0.9;
uniform float _XraySoft = 0.4;
uniform float _XrayMinAlpha = 0.5;

const float RimWidth = 0.012;   // share of the texture's width
const vec4 RimColor = vec4(1.0, 0.97, 0.85, 0.95);

// Cuts off the shadow on the ground, which is fainter than the hero.
float body(float alpha) { return smoothstep(0.4, 0.6, alpha); }

float near(float x, float y) { return body(texture(_Hero, uv2 + RimWidth * vec2(x, y)).a); }

void main() {
    vec4 color = texture(_Hero, uv2);
    color.rgb /= max(color.a, 1.0 / 255.0);
    float shape = body(color.a);
    float inside = 1.0 - smoothstep(_XrayRadius - _XraySoft, _XrayRadius, distance(spot, _XrayCenter));
    color.a *= shape * _Alpha * mix(_XrayMinAlpha, 1.0, inside);
    if (_Rim > 0.0) {
        float around = max(max(near(-1.0, 0.0), near(1.0, 0.0)), max(near(0.0, -1.0), near(0.0, 1.0)));
        around = max(around, max(max(near(-0.7, -0.7), near(0.7, -0.7)), max(near(-0.7, 0.7), near(0.7, 0.7))));
        color = mix(color, RimColor, _Rim * around * (1.0 - shape));
    }
    paint(color);
}
