// Pools, ice and boards. The picture of a tile is the shape that is covered, and its colour says of what: blue 239 is
// water; else 47 lava, 79 ice, 17 jelly, 111 wood.
uniform sampler2D _Shores;     // colours from the shore inwards, four steps to a dot; a row for each kind
uniform sampler2D _Surfaces;   // what drifts on them, above each other
uniform sampler2D _WaterDepthTex;
uniform vec4 _WaterDepthWindow;
uniform sampler2D _IceFrostTex;
uniform vec4 _IceFrostWindow;
uniform vec4 _JellyColor = vec4(1.0);
uniform float _LavaFlowSpeed = 2.0;
uniform vec4 _IceTint = vec4(1.0);
uniform float _Time;

const int Pattern = 129;

void main() {
    int code = int(tint.b * 255.0 + 0.5), link = int(tint.g * 255.0 + 0.5);
    if (link != 239 && code != 239) {
        paint(picture(uv) * tint);
        return;
    }
    int kind = code == 239 ? 0 : code == 47 ? 1 : code == 79 ? 2 : code == 17 ? 3 : 4;
    ivec2 dot_ = ivec2(floor(spot * 43.0));
    vec2 wave = vec2(dot_) * (6.2831853 / float(Pattern));
    float inside = (picture(uv).r * 255.0 - 139.5) / 8.0 - 1.3 * (sin(wave.x * 3.0) + sin(wave.y * 4.0 + 1.0));
    if (kind == 4) inside = 99.0;
    if (inside < 0.0) discard;
    vec4 color = texelFetch(_Shores, ivec2(min(int(inside * 4.0), 63), kind), 0);
    if (inside > 10.0) color = texelFetch(_Surfaces, ivec2(dot_.x % Pattern, dot_.y % Pattern + kind * Pattern), 0);
    paint(vec4(color.rgb, 1.0));
}
