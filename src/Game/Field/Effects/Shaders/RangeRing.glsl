// An ellipse of a line lying on the ground, whole or in dashes, with a tint inside.
uniform vec4 _Size;  // of the quad, in units
uniform vec4 _Ring;  // half axes, and half the width of the line
uniform vec4 _Dash;  // lengths of dash and gap along the line, and where the dashes begin; none at 0
uniform vec4 _Fill;

const float Turn = 6.2831853;

void main() {
    vec2 at = (uv2 - 0.5) * _Size.xy;
    vec2 unit = at / _Ring.xy;
    // The very middle lies in no direction.
    if (dot(unit, unit) < 1e-6) unit = vec2(1e-3, 0.0);
    float far = length(unit);
    // The distance to the line to the first order: exact enough for a thin one.
    float away = (far - 1.0) * far / max(length(unit / _Ring.xy), 1e-4);
    float soft = 0.7 * length(vec2(dFdx(at.x), dFdy(at.y)));
    float line = clamp((_Ring.z - abs(away)) / soft + 0.5, 0.0, 1.0);
    if (_Dash.x > 0.0) {
        // A whole number of dashes, so that the last meets the first.
        float each = _Dash.x + _Dash.y;
        float count = max(floor(Turn * 0.5 * (_Ring.x + _Ring.y) / each + 0.5), 1.0);
        float spot_ = each * fract(atan(unit.y, unit.x) / Turn * count + _Dash.z / each);
        line *= clamp(min(spot_, _Dash.x - spot_) / soft + 0.5, 0.0, 1.0);
    }
    float covers = line * tint.a;
    float inside = _Fill.a * clamp(0.5 - away / soft, 0.0, 1.0) * (1.0 - covers);
    float alpha = covers + inside;
    paint(vec4((tint.rgb * covers + _Fill.rgb * inside) / max(alpha, 1e-4), alpha));
}
