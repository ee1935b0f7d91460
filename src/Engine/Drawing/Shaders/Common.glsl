#version 330 core
in vec2 uv;         // where to read the picture
in vec2 uv2;        // 0 to 1 across the sprite
in vec2 spot;       // in the units of the view; in the world, world units
in vec4 tint;       // above 1 allowed; may carry codes
flat in vec4 fill;  // painted over the picture's shape, alpha is the strength
flat in vec4 look;  // page, crispness across and up, 1 covers and 0 adds

out vec4 result;

#ifdef ALONE
uniform sampler2D Picture;
#define SIZE vec2(textureSize(Picture, 0))
#define SAMPLE(at) texture(Picture, at)
#else
uniform sampler2DArray Pages;
#define SIZE 2048.0
#define SAMPLE(at) texture(Pages, vec3(at, look.x))
#endif

#ifdef MASKED
uniform vec4 MaskX;     // from the spot to 0..1 across the mask, and its page
uniform vec4 MaskY;
uniform vec4 MaskPart;  // of that page
#ifdef ALONE
uniform sampler2DArray Pages;
#endif
float mask() {
    vec2 at = vec2(dot(MaskX.xyz, vec3(spot, 1.0)), dot(MaskY.xyz, vec3(spot, 1.0)));
    vec2 inside = step(0.0, at) * step(at, vec2(1.0));
    return texture(Pages, vec3(MaskPart.xy + clamp(at, 0.0, 1.0) * MaskPart.zw, MaskX.w)).a * inside.x * inside.y;
}
#else
#define mask() 1.0
#endif

// The picture as it is stored. Crisp dots blend only across their edges.
vec4 stored(vec2 at) {
#ifndef TARGET
    vec2 size = vec2(SIZE);
    vec2 dots = at * size;
    vec2 seam = floor(dots + 0.5);
    at = (seam + clamp((dots - seam) * look.yz, -0.5, 0.5)) / size;
#endif
    return SAMPLE(at);
}

// The picture's colour with straight alpha.
vec4 picture(vec2 at) {
    vec4 color = stored(at);
#ifdef TARGET
    color.rgb /= max(color.a, 1.0 / 255.0);
#endif
    return color;
}

// What every shader ends with; takes straight alpha.
void paint(vec4 color) {
    result = vec4(color.rgb * color.a, color.a * look.w) * mask();
}
