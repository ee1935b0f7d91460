// Draws an ellipse on the ground: its line, whole or in dashes, and a tint inside. Lengths are in world units.
uniform vec4 _Size;  // xy: size of the quad
uniform vec4 _Ring;  // xy: half axes of the ellipse; z: half the width of the line
uniform vec4 _Dash;  // x: length of a dash, 0 for a whole line; y: length of a gap; z: where the first dash begins
uniform vec4 _Fill;

const float Turn = 6.2831853;

void main() {
    vec2 position = (uv2 - 0.5) * _Size.xy;
    vec2 relative = position / _Ring.xy;  // Its length is 1 on the line.
    // The centre has no direction, so move it a little.
    if (dot(relative, relative) < 1e-6) relative = vec2(1e-3, 0.0);
    float radius = length(relative);
    // Approximate distance to the line. It's exact enough for a thin line.
    float distanceToLine = (radius - 1.0) * radius / max(length(relative / _Ring.xy), 1e-4);
    float softness = 0.7 * length(vec2(dFdx(position.x), dFdy(position.y)));
    float line = clamp((_Ring.z - abs(distanceToLine)) / softness + 0.5, 0.0, 1.0);
    if (_Dash.x > 0.0) {
        // A whole number of dashes, so that the last one meets the first.
        float period = _Dash.x + _Dash.y;
        float count = max(floor(Turn * 0.5 * (_Ring.x + _Ring.y) / period + 0.5), 1.0);
        float offset = period * fract(atan(relative.y, relative.x) / Turn * count + _Dash.z / period);
        line *= clamp(min(offset, _Dash.x - offset) / softness + 0.5, 0.0, 1.0);
    }
    float lineAlpha = line * tint.a;
    float fillAlpha = _Fill.a * clamp(0.5 - distanceToLine / softness, 0.0, 1.0) * (1.0 - lineAlpha);
    float alpha = lineAlpha + fillAlpha;
    paint(vec4((tint.rgb * lineAlpha + _Fill.rgb * fillAlpha) / max(alpha, 1e-4), alpha));
}
