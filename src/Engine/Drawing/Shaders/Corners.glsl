#version 330 core
layout(location = 0) in vec2 Position;
layout(location = 1) in vec2 Uv;
layout(location = 2) in vec2 Uv2;
layout(location = 3) in vec4 Tint;
layout(location = 4) in vec4 Fill;
layout(location = 5) in vec4 Look;

uniform vec4 View;

out vec2 uv;
out vec2 uv2;
out vec2 spot;
out vec4 tint;
flat out vec4 fill;
flat out vec4 look;

void main() {
    gl_Position = vec4(Position * View.xy + View.zw, 0.0, 1.0);
    uv = Uv;
    uv2 = Uv2;
    spot = Position;
    tint = Tint;
    fill = Fill;
    look = Look * vec4(1.0, 1.0 / 8.0, 1.0 / 8.0, 1.0 / 255.0);
}
