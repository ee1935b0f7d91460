#version 330 core
noperspective in vec2 uv;   // texture coordinates
noperspective in vec4 tint; // may go above 1; some shaders read codes from it
#ifdef OVERLAY
flat in vec4 fill;          // colour painted over the shape; alpha is 1 for normal and 0 for additive blending
#else
const vec4 fill = vec4(0.0, 0.0, 0.0, 1.0);
#endif
flat in vec3 look;          // layer of the shared page, then the sharpness of pixels across and up
noperspective in vec2 uv2;  // 0 to 1 across the whole sprite
noperspective in vec2 spot; // position in units of the view; for things in the world, these are world units

out vec4 result;

uniform sampler2DArray Pages;

#ifdef STANDALONE
uniform sampler2D Picture;
#define SIZE vec2(textureSize(Picture, 0))
#define SAMPLE(at) texture(Picture, at)
#else
#define SIZE vec2(2048.0, 1024.0)
#define SAMPLE(at) texture(Pages, vec3(at, look.x))
#endif

#ifdef MASK
uniform vec4 MaskX;     // converts spot.x to 0..1 across the mask; w is the layer of its page
uniform vec4 MaskY;     // converts spot.y
uniform vec4 MaskPart;  // area of the mask on that page
float mask() {
    vec2 at = vec2(dot(MaskX.xyz, vec3(spot, 1.0)), dot(MaskY.xyz, vec3(spot, 1.0)));
    vec2 inside = step(0.0, at) * step(at, vec2(1.0));
    return texture(Pages, vec3(MaskPart.xy + clamp(at, 0.0, 1.0) * MaskPart.zw, MaskX.w)).a * inside.x * inside.y;
}
#else
#define mask() 1.0
#endif

// Reads the texture as it is stored. Pixels of textures that aren't smooth blend only along their edges.
vec4 stored(vec2 at) {
#ifdef SHARP_PIXELS
    vec2 dots = at * SIZE;
    vec2 seam = floor(dots + 0.5);
    at = (seam + clamp((dots - seam) * look.yz, -0.5, 0.5)) / SIZE;
#endif
    return SAMPLE(at);
}

// Reads the texture's colour, not premultiplied by its alpha.
vec4 picture(vec2 at) {
    vec4 color = stored(at);
#ifdef RENDER_TARGET
    color.rgb /= max(color.a, 1.0 / 255.0);
#endif
    return color;
}

// Outputs the colour, which must not be premultiplied by its alpha. Every shader ends with this call.
void paint(vec4 color) {
    result = vec4(color.rgb, fill.a) * (color.a * mask());
}
