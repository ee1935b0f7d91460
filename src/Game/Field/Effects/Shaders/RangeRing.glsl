// An ellipse of a line lying on the ground, whole or in dashes, with a tint inside.
uniform vec4 _Size;  // of the quad, in units
uniform vec4 _Ring;  // half axes, and half the width of the line
uniform vec4 _Dash;  // length of dash and gap along the line, and where they begin; no dashes at 0
uniform vec4 _Fill;

void main() {
    vec2 at = (uv2 - 0.5) * _Size.xy;
    vec2 half_ = max(_Ring.xy, 1e-4);
    vec2 unit = at / half_;
    float far = length(unit);
    // The distance to the line, to the first order: exact enough for thin lines.
    float away = (far - 1.0) * far / max(length(unit / half_), 1e-4);
    float soft = max(length(vec2(dFdx(at.x), dFdy(at.y))) * 0.7, 1e-5);
    float line = clamp((_Ring.z - abs(away)) / soft + 0.5, 0.0, 1.0);
    if (_Dash.x > 0.0) {
        float along = atan(unit.y, unit.x) * 0.5 * (half_.x + half_.y) + _Dash.z;
        float step_ = _Dash.x + _Dash.y;
        float spot_ = mod(along, step_);
        line *= clamp(min(spot_, _Dash.x - spot_) / soft + 0.5, 0.0, 1.0);
    }
    float inside = clamp(-away / soft + 0.5, 0.0, 1.0) * _Fill.a;
    float alpha = line * tint.a + inside * (1.0 - line * tint.a);
    vec3 color = tint.rgb * line * tint.a + _Fill.rgb * inside * (1.0 - line * tint.a);
    paint(vec4(color / max(alpha, 1e-4), alpha));
}
