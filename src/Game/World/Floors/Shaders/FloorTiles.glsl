// Draws pools, ice and boards. The tile's sprite contains the shape that is covered. The blue of the tile's colour tells the kind:
// 239 is water, 47 lava, 79 ice, 17 jelly and 111 wood. All lengths are art pixels, 43 to a cell.
uniform sampler2D _Shores;     // colours from the shore inwards, four texels for each art pixel; a row for each kind
uniform sampler2D _Surfaces;   // surfaces far from the shore, one above the other
uniform sampler2D _WaterDepthTex;
uniform vec4 _WaterDepthWindow;
uniform sampler2D _IceFrostTex;
uniform vec4 _IceFrostWindow;
uniform sampler2D _PatchNoise;
uniform vec4 _JellyColor = vec4(1.0);
uniform vec4 _IceTint = vec4(1.0);
uniform float _LavaFlowSpeed = 2.5;  // art pixels per second
uniform float _Time;                 // seconds since the current time cycle began

const int Water = 0, Lava = 1, Ice = 2, Jelly = 3, Wood = 4;
const float WaveAngle = 6.2831853 / 129.0;                        // angle of the waves for each art pixel
const float ShoreWidth[5] = float[](10.0, 9.5, 3.0, 6.0, -99.0);  // distance from the shore at which the surface begins
const int SurfaceSize = 258;                                      // size of a surface before it repeats

// Returns the angle of something that turns by this many radians per second. The speed is rounded, so that the angle at the end of
// a time cycle equals the one at its beginning. Otherwise everything would jump there.
float getAngle(float speed) {
    return _Time * (round(speed * Lap / 6.2831853) * 6.2831853 / Lap);
}

// Returns the distance of something that flows by this many art pixels per second. Rounded for the same reason.
float getFlow(float speed) {
    return _Time * (round(speed * Lap / float(SurfaceSize)) * float(SurfaceSize) / Lap);
}

// Moves the shore inwards here and there, otherwise a row of cells would look like a pill. Water moves less than jelly, because it
// is an obstacle and its shape should show where.
float moveShore(float shoreDistance, vec2 wave, float maxDistance) {
    return shoreDistance - 0.5 * maxDistance * (1.0 + sin(wave.x * 2.0 + 1.7 * sin(wave.y * 2.0))) * (1.0 - smoothstep(7.0, 14.0, shoreDistance));
}

// Returns how far a point lies inside the shore, which is bent by small waves.
float getShoreDistance(int kind, vec2 wave) {
    float lap = kind == Water ? 0.5 * sin(getAngle(1.3) + wave.x * 2.0 + wave.y)
        : kind == Jelly ? 0.7 * sin(getAngle(2.2) + wave.x * 5.0) : 0.0;
    float shoreDistance = (picture(uv).r * 255.0 - 139.5) / 8.0;
    if (kind == Jelly || kind == Water) shoreDistance = moveShore(shoreDistance, wave, kind == Jelly ? 6.4 : 4.0);
    return shoreDistance - 1.3 * (sin(wave.x * 3.0) + sin(wave.y * 4.0 + 1.0)) + lap;
}

// Does the same for a single cell of jelly. It is drawn as a puddle, because one round lump would look like a creature.
float getPuddleDistance(vec2 at) {
    vec2 pixels = mod(at, 43.0) - 21.0;
    float sway = 0.4 * sin(getAngle(2.2) + at.x);
    vec2 main = (pixels + vec2(3.0, 2.0)) / vec2(19.0, 12.0 + sway), side = (pixels - vec2(7.0, 5.0)) / vec2(13.0, 9.0);
    vec2 drop = (pixels - vec2(15.0, -12.0)) / vec2(4.5, 3.0), other = (pixels - vec2(-13.0, 15.0)) / vec2(3.4, 2.4);
    float body = 1.0 - sqrt(min(dot(main, main), dot(side, side)));
    return max(10.0 * body, 4.0 - 4.0 * sqrt(min(dot(drop, drop), dot(other, other))));
}

// Returns how far the surface has moved. Ripples sway and lava flows, by whole art pixels.
ivec2 getDrift(int kind, vec2 wave) {
    if (kind == Water) return ivec2(floor(2.5 * sin(getAngle(0.8) + wave.y * 6.0)), floor(getFlow(-1.5)));
    if (kind != Lava) return ivec2(0);
    return ivec2(floor(getFlow(_LavaFlowSpeed) + 1.5 * sin(getAngle(0.5) + wave.y * 5.0)), floor(getFlow(0.4 * _LavaFlowSpeed)));
}

// Uses mod(), because "%" is undefined for negative numbers.
vec3 getSurfaceColor(int kind, ivec2 at) {
    ivec2 pixel = ivec2(mod(vec2(at) + 0.5, float(SurfaceSize)));
    return texelFetch(_Surfaces, pixel + ivec2(0, kind * SurfaceSize), 0).rgb;
}

// Returns 0 where ice hasn't grown yet, otherwise 1, and changes the colour of the ice. Ice grows from many points and has a white rim
// while it grows. Melting ice is wet and dark. The frost window is an arena during a fight. All ice in it is darker, so that warnings
// stand out. Outside the window, all ice is complete.
float applyFrost(vec2 at, inout vec3 color) {
    vec2 place = (at - _IceFrostWindow.xy) * _IceFrostWindow.zw;
    if (_IceFrostWindow.z == 0.0 || place != clamp(place, 0.0, 1.0)) return 1.0;
    vec2 state = texture(_IceFrostTex, place).rg;
    color *= vec3(0.66, 0.75, 0.85);
    float grown = 1.15 * state.x - texture(_PatchNoise, at * 0.35).r;
    if (grown < 0.1) color = mix(color, vec3(0.94, 0.99, 1.0), 0.75);
    color *= mix(vec3(1.0), vec3(0.8, 0.9, 0.96), step(0.5, state.y));
    return step(0.0, grown);
}

void main() {
    int code = int(tint.b * 255.0 + 0.5);
    if (code != 239 && int(tint.g * 255.0 + 0.5) != 239) {
        paint(picture(uv) * tint);
        return;
    }
    int kind = code == 239 ? Water : code == 47 ? Lava : code == 79 ? Ice : code == 17 ? Jelly : Wood;
    vec2 at = floor(spot * 43.0);
    vec2 wave = at * WaveAngle;
    float shoreDistance = kind == Wood ? 99.0 : kind == Jelly && tint.r == 0.0 ? getPuddleDistance(at) : getShoreDistance(kind, wave);
    vec3 color = shoreDistance < ShoreWidth[kind] ? texelFetch(_Shores, ivec2(int(max(shoreDistance, 0.0) * 4.0), kind), 0).rgb
        : getSurfaceColor(kind, ivec2(at) + getDrift(kind, wave));
    float covers = step(0.0, shoreDistance);
    at = (at + 0.5) / 43.0;
    if (kind == Water) {
        // Deeper water is darker, in steps with ragged edges.
        float depth = texture(_WaterDepthTex, (at - _WaterDepthWindow.xy) * _WaterDepthWindow.zw).r
            + 0.05 * sin(wave.x * 9.0 + getAngle(0.6)) * sin(wave.y * 11.0);
        float steps = floor(clamp(depth * 4.0 - 1.2, 0.0, 2.0) + 0.5) * step(0.01, _WaterDepthWindow.z);
        color *= mix(vec3(1.0), vec3(0.72, 0.82, 0.9), 0.5 * steps);
    }
    if (kind == Ice) {
        color *= _IceTint.rgb;
        covers *= applyFrost(at, color);
    }
    if (kind == Lava) {
        // Some spots glow up for a while.
        float heat = sin(wave.x * 2.0 + sin(wave.y * 3.0) + getAngle(0.7)) * sin(wave.y * 2.0 - getAngle(0.5));
        color *= 1.0 + 0.07 * step(0.35, heat);
    }
    if (kind == Jelly) color *= _JellyColor.rgb;
    paint(vec4(color, covers));
}
