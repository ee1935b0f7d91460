// The grounds of the regions, blended by how much of each there is around a cell.
uniform sampler2D _Floor0;
uniform sampler2D _Floor1;
uniform sampler2D _Floor2;
uniform sampler2D _Floor3;
uniform sampler2D _Floor4;
uniform sampler2D _Floor5;
uniform sampler2D _Floor6;
uniform sampler2D _RegionW0;   // shares of the regions 0 to 3
uniform sampler2D _RegionW1;   // and 4 to 6
uniform vec4 _RegionWin;       // their lower left cell, and one by their size
uniform vec4 _TintCol[7];      // the last is its strength
uniform float _Repeat = 6.0;   // cells across a ground before it begins again
uniform float _EdgeSharp = 3.0;
uniform float _EdgeNoise = 0.5;
uniform float _NoiseScale = 1.7;

float hash(vec2 cell) {
    uvec2 p = uvec2(ivec2(cell));
    uint h = p.x * 374761393u + p.y * 668265263u;
    h = (h ^ (h >> 13u)) * 1274126177u;
    return float((h ^ (h >> 16u)) & 65535u) / 65535.0;
}

float noise(vec2 at) {
    vec2 cell = floor(at), f = at - cell;
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(hash(cell), hash(cell + vec2(1.0, 0.0)), f.x),
        mix(hash(cell + vec2(0.0, 1.0)), hash(cell + vec2(1.0, 1.0)), f.x), f.y);
}

void main() {
    vec2 dot_ = floor(spot * 43.0);
    vec2 at = (dot_ + 0.5) / 43.0;
    vec2 place = at / _Repeat;
    vec2 cell = (at - _RegionWin.xy) * _RegionWin.zw;
    vec4 a = texture(_RegionW0, cell);
    vec4 b = texture(_RegionW1, cell);
    vec3 sum = texture(_Floor0, place).rgb * a.x + texture(_Floor1, place).rgb * a.y + texture(_Floor2, place).rgb * a.z
        + texture(_Floor3, place).rgb * a.w + texture(_Floor4, place).rgb * b.x + texture(_Floor5, place).rgb * b.y
        + texture(_Floor6, place).rgb * b.z;
    paint(vec4(sum, 1.0));
}
