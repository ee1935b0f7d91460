#version 330 core
noperspective in vec2 uv;   // where to read the picture
noperspective in vec4 tint; // above 1 allowed; may carry codes
#ifdef FILL
flat in vec4 fill;          // painted over the picture's shape; the last is 1 for what covers and 0 for what adds
#else
const vec4 fill = vec4(0.0, 0.0, 0.0, 1.0);
#endif
flat in vec3 look;          // the picture's page, and how crisp its dots are
noperspective in vec2 uv2;  // 0 to 1 across the sprite
noperspective in vec2 spot; // in the units of the view; in the world, world units

out vec4 result;

uniform sampler2DArray Pages;

#ifdef ALONE
uniform sampler2D Picture;
#define SIZE vec2(textureSize(Picture, 0))
#define SAMPLE(at) texture(Picture, at)
#else
#define SIZE vec2(2048.0, 1024.0)
#define SAMPLE(at) texture(Pages, vec3(at, look.x))
#endif

#ifdef MASKED
uniform vec4 MaskX;     // from the spot to 0..1 across the mask, and its page
uniform vec4 MaskY;
uniform vec4 MaskPart;  // of that page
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
#ifdef CRISP
    vec2 dots = at * SIZE;
    vec2 seam = floor(dots + 0.5);
    at = (seam + clamp((dots - seam) * look.yz, -0.5, 0.5)) / SIZE;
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
    result = vec4(color.rgb, fill.a) * (color.a * mask());
}
