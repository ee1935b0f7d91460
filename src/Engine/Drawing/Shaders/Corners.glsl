#version 330 core
layout(location = 0) in vec2 Position;
layout(location = 1) in vec2 Uv;
layout(location = 2) in vec4 Tint;
layout(location = 3) in vec2 Uv2;
layout(location = 4) in vec4 Fill;
layout(location = 5) in vec4 Look;

uniform vec4 View;

// Few and full: on a processor every one of these costs time in each triangle.
out vec4 where;
out vec4 tint;
flat out vec4 fill;
flat out vec2 crispness;
out vec2 uv2;
out vec2 spot;

void main() {
    gl_Position = vec4(Position * View.xy + View.zw, 0.0, 1.0);
    where = vec4(Uv, Look.x, 0.0);
    tint = vec4(Tint.rgb * (1.0 - Fill.a), Tint.a);
    fill = vec4(Fill.rgb * Fill.a, Look.w / 255.0);
    crispness = Look.yz / 8.0;
    uv2 = Uv2;
    spot = Position;
}
