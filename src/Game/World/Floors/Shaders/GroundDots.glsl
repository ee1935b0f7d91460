// Shows a floor that was painted at one pixel for each dot.
uniform sampler2D _Dots;
uniform vec2 _Corner;     // of the painted part, in cells
uniform float _DotPixels; // of the screen, across a dot

void main() {
    vec2 dots = (spot - _Corner) * 43.0;
    vec2 seam = floor(dots + 0.5);
    dots = seam + clamp((dots - seam) * _DotPixels, -0.5, 0.5);
    result = texture(_Dots, dots / vec2(textureSize(_Dots, 0)));
}
