#version 330 core
layout(location = 0) in vec4 Place;  // position and texture coordinate
layout(location = 1) in vec4 Tint;
layout(location = 2) in vec2 Uv2;
layout(location = 3) in vec4 Fill;
layout(location = 4) in vec4 Look;

uniform vec4 View;

// Keep this list short: without a graphics card, each output costs time for every triangle, and each input for every vertex.
// "noperspective" saves a division for each pixel. It is correct because the game has no perspective.
noperspective out vec2 uv;
noperspective out vec4 tint;
noperspective out vec2 uv2;
noperspective out vec2 spot;
#ifdef OVERLAY
flat out vec4 fill;
#endif
flat out vec3 look;

void main() {
    gl_Position = vec4(Place.xy * View.xy + View.zw, 0.0, 1.0);
    uv = Place.zw;
    look = vec3(Look.x, Look.yz / 8.0);
    tint = Tint;
    uv2 = Uv2;
    spot = Place.xy;
#ifdef OVERLAY
    tint.rgb *= 1.0 - Fill.a;
    fill = vec4(Fill.rgb * Fill.a, Look.w / 255.0);
#endif
}
