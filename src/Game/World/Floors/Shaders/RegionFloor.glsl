// Draws the grounds of the regions. Where two regions meet, their grounds mix in patches.
uniform sampler2D _Floor0;
uniform sampler2D _Floor1;
uniform sampler2D _Floor2;
uniform sampler2D _Floor3;
uniform sampler2D _Floor4;
uniform sampler2D _Floor5;
uniform sampler2D _Floor6;
uniform sampler2D _RegionW0;   // shares of the regions 0 to 3
uniform sampler2D _RegionW1;   // shares of the regions 4 to 6
uniform vec4 _RegionWin;       // lower left cell of these textures, and 1 / their size in cells
uniform vec4 _TintCol[7];      // tint of each region; the alpha is its strength
uniform sampler2D _PatchNoise;
uniform float _Repeat = 6.0;   // size of a ground in cells before it repeats
uniform float _EdgeSharp = 2.0;
uniform float _EdgeNoise = 0.9;
uniform float _NoiseScale = 0.12;  // size of the noise's texture for each cell

vec3 ground(sampler2D picture, vec2 at, int region) {
    vec4 tone = _TintCol[region];
    return texture(picture, at / _Repeat).rgb * mix(vec3(1.0), tone.rgb, tone.a);
}

void main() {
    vec2 at = (floor(spot * 43.0) + 0.5) / 43.0;
    vec2 cell = (at - _RegionWin.xy) * _RegionWin.zw;
    vec4 a = texture(_RegionW0, cell);
    vec3 b = texture(_RegionW1, cell).rgb;

    // Imagine the shares side by side on a line from 0 to 1. The noise chooses a point on it, and the region at that point is drawn.
    vec4 upTo = vec4(a.x, a.x + a.y, a.x + a.y + a.z, a.x + a.y + a.z + a.w);
    vec2 upToNext = upTo.w + vec2(b.x, b.x + b.y);
    float point = mix(0.5, texture(_PatchNoise, at * _NoiseScale).r, _EdgeNoise);
    point = mix(0.5 / _EdgeSharp, 1.0 - 0.5 / _EdgeSharp, point);
    upTo = clamp((upTo - point) * _EdgeSharp + 0.5, 0.0, 1.0);
    upToNext = clamp((upToNext - point) * _EdgeSharp + 0.5, 0.0, 1.0);

    vec3 color = ground(_Floor0, at, 0) * upTo.x + ground(_Floor1, at, 1) * (upTo.y - upTo.x)
        + ground(_Floor2, at, 2) * (upTo.z - upTo.y) + ground(_Floor3, at, 3) * (upTo.w - upTo.z)
        + ground(_Floor4, at, 4) * (upToNext.x - upTo.w) + ground(_Floor5, at, 5) * (upToNext.y - upToNext.x)
        + ground(_Floor6, at, 6) * (1.0 - upToNext.y);
    paint(vec4(color, 1.0));
}
