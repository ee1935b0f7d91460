// Shows a floor that was painted with one texel for each art pixel, with sharp edges between them.
uniform sampler2D _Painted;
uniform vec2 _Corner;          // lower left corner of the painted part, in cells
uniform float _ArtPixelWidth;  // width of an art pixel in screen pixels

void main() {
    vec2 pixels = (spot - _Corner) * 43.0;
    vec2 seam = floor(pixels + 0.5);
    pixels = seam + clamp((pixels - seam) * _ArtPixelWidth, -0.5, 0.5);
    result = texture(_Painted, pixels / vec2(textureSize(_Painted, 0)));
}
