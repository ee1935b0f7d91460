uniform vec4 _Mine;
uniform float _Everybodys;
uniform vec4 _Row[2];
uniform sampler2D _Data;

void main() {
    paint(vec4((_Mine.rgb + _Row[1].rgb) * _Everybodys + vec3(texture(_Data, vec2(0.75, 0.5)).r, 0.0, 0.0), picture(uv).a));
}
