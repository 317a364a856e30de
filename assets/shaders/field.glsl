// Mown grass with the pitch in its middle, along z.
uniform float dryness;        // of the pitch: -1 green, 0 usual, 1 dry and cracked
uniform float mown;           // 0 in stripes, 1 in squares, 2 in rings

// The whole ground fits on one picture, which shows its middle larger; another one shows the pitch.
const float Breadth = 80.0, Middle = 0.3;
const vec2 Pitch = vec2(1.9, 14.5);

vec2 lawnAt(vec2 p) { p /= Breadth; return p * (1.0 + Middle) / (abs(p) + Middle); }

// How much of a pixel a line covers whose middle is so far away. From afar it turns pale, but not into dots, nor to nothing.
float stroke(float away, float pixel) {
    float halfWide = max(0.0275, min(0.3 * pixel, 0.06));
    return max(min(away + 0.5 * pixel, halfWide) - max(away - 0.5 * pixel, -halfWide), 0.0) / pixel;
}

// The lines that a batter must reach.
float lines(vec2 p, vec2 pixel) {
    float a = abs(p.y), side = abs(p.x);
    float line = stroke(a - 11.8, pixel.y) * step(side, 1.83) + stroke(a - 13.616, pixel.y) * step(side, 1.32)
               + stroke(side - 1.32, pixel.x) * step(11.8, a) * step(a, 14.2);
    return clamp(line, 0.0, 1.0);
}

#ifndef EASY
float hill(vec2 p) { return exp(-dot(p, p)); }

// How near the border between two plates of baked clay is, 0 on it.
float plates(vec2 p) {
    vec2 i = floor(p), f = fract(p);
    float first = 9.0, second = 9.0;
    for (int k = 0; k < 9; k++) {
        vec2 g = vec2(k % 3 - 1, k / 3 - 1), o = vec2(scatter(i + g), scatter(i + g + 57.0));
        float d = length(g + 0.15 + 0.7 * o - f);
        second = min(second, max(first, d));
        first = min(first, d);
    }
    return second - first;
}

// What weather, roller, balls and boots have left on the clay.
vec3 worn(vec3 clay, vec2 p) {
    float dry = max(dryness, 0.0), green = max(-dryness, 0.0), end = abs(p.y);
    float fine = noise(p * vec2(46.0, 17.0)), spots = noise(p * vec2(2.3, 0.8)), patches = noise(p * vec2(6.1, 2.3) + 3.0);
    clay *= 0.89 + 0.13 * fine + 0.12 * spots + 0.03 * sin(p.x * 14.0);
    // Grass that was left on it, in tufts.
    float grass = 0.42 * spots + 0.30 * patches + 0.28 * noise(p * vec2(17.0, 7.0));
    grass = smoothstep(0.66 - 0.42 * green, 0.86 - 0.30 * green, grass) * (0.25 + 0.55 * green) * (1.0 - dry);
    clay = mix(clay, mix(vec3(0.155, 0.315, 0.05), vec3(0.27, 0.43, 0.09), fine), grass);
    float good = hill(vec2((end - 7.6) / 1.9, p.x / 0.75));                                // where most balls pitch
    clay *= 1.0 - (0.20 + 0.08 * dry) * good * (0.5 + 0.9 * noise(p * 5.0));
    float boots = hill(vec2((end - 12.3) / 0.9, (abs(p.x) - 0.62) / 0.34));                // where they land
    clay = mix(clay, vec3(0.40, 0.25, 0.11), boots * (0.30 + 0.5 * noise(p * vec2(9.0, 6.0))) * (0.7 + 0.3 * dry));
    if (dry == 0.0) return clay;
    // It bakes, and breaks into plates: the more the nearer to where balls pitch.
    vec2 bent = p + 0.16 * vec2(noise(p * 4.0), noise(p * 4.0 + 31.0));
    float open = dry * (0.35 + 0.65 * spots) * (0.75 + 0.5 * good);
    float crack = smoothstep(0.065, 0.015, plates(bent * vec2(2.1, 1.35))) + 0.55 * smoothstep(0.06, 0.02, plates(bent * vec2(5.3, 3.7) + 3.0)) * step(0.4, patches);
    return clay * (1.0 - 0.72 * open * min(crack, 1.0));
}

vec3 pitch(vec3 grass, vec2 p) {
    const float Soft = 0.07;
    vec3 clay = mix(vec3(0.56, 0.400, 0.195), vec3(0.66, 0.495, 0.260), 0.5 + 0.5 * sin(p.x * 2.0 + sin(p.y * 0.7)));
    clay = mix(clay, dryness > 0.0 ? vec3(0.80, 0.62, 0.40) : vec3(0.47, 0.44, 0.15), abs(dryness) * (dryness > 0.0 ? 0.75 : 0.6));
    // Grass creeps in from the sides: here a little more, there a little less, in single tufts.
    float ragged = abs(p.x) + 0.10 * (noise(p * vec2(2.0, 0.9)) - 0.5) + 0.10 * (noise(p * vec2(23.0, 17.0)) - 0.5) + 0.05 * (noise(p * vec2(71.0, 53.0)) - 0.5);
    return mix(grass, worn(clay, p), smoothstep(Soft, -Soft, ragged - 1.53) * smoothstep(Soft, -Soft, abs(p.y) - 14.2));
}

#ifdef PAINTED
vec3 paintedAt(vec2 across) {
#ifdef BARE
    vec2 p = Breadth * across * Middle / (1.0 + Middle - abs(across));
#else
    vec2 p = across * Pitch;
#endif
    return vec3(p.x, 0.0, p.y);
}
#endif

vec4 paint() {
    vec2 p = worldAt.xz;
    float far = length(p), width = 3.14159 / 3.2;
    // Blades lie the way the mower went: a stripe is bright where one looks along with them.
    vec2 way = p + 0.10 * (noise(p * vec2(3.1, 2.3)) + noise(p * vec2(13.0, 11.0)) - 1.0);   // no mower goes quite straight
    float stripe = mown > 1.5 ? sin(length(way) * width) : mown > 0.5 ? sin(way.y * width) * sin(way.x * width) : sin(way.y * width);
    vec3 c = mix(vec3(0.068, 0.235, 0.030), vec3(0.135, 0.360, 0.050), smoothstep(-0.08, 0.08, stripe));
    // Tired grass here and there, and where old pitches lie beside the one that is played on.
    float tired = noise(p * 0.11) * noise(p * 0.37 + 9.0);
    c = mix(c, vec3(0.215, 0.38, 0.050), 0.30 * smoothstep(0.25, 0.75, tired));
    float old = smoothstep(0.12, 0.0, abs(abs(abs(p.x) - 5.6) - 1.7) - 1.5) * smoothstep(14.6, 13.8, abs(p.y));
    c = mix(c, vec3(0.30, 0.36, 0.085), old * (0.05 + 0.14 * noise(p * vec2(3.0, 0.9))));
    float blades = noise(p * vec2(23.0, 9.0)) * 0.6 + noise(p * vec2(61.0, 37.0)) * 0.4, near = 0.7;
#ifndef PAINTED
    float away = distance(eye, worldAt);
    near = clamp(1.35 - away / 24.0, 0.0, 1.0);
    // Against the light they gleam.
    vec3 sight = (worldAt - eye) / away;
    c += vec3(0.10, 0.13, 0.02) * pow(clamp(dot(normalize(sight.xz), normalize(sunFrom.xz)), 0.0, 1.0), 3.0) * (1.0 - abs(sight.y)) * (0.6 + 0.4 * blades);
#endif
    // Thicker and thinner grass: where one flies low over it, it tells how fast.
    c *= 0.86 + 0.16 * noise(p * vec2(0.9, 1.3)) + 0.16 * noise(p * vec2(3.7, 2.9) + 5.0) + near * (0.46 * blades - 0.23);
#if !defined(PAINTED) || !defined(BARE)
    if (abs(p.x) < Pitch.x && abs(p.y) < Pitch.y) c = pitch(c, p);
#endif
#ifndef PAINTED
    c = mix(c, vec3(0.94), lines(p, max(fwidth(p), vec2(0.012))) * (0.78 + 0.22 * noise(p * vec2(19.0, 23.0))));
#endif
    return vec4(throughAir(shineFlat(c, vec3(0.0, 1.0, 0.0)), 0.6), 1.0);
}
#else
#define FINISHED
uniform sampler2D lawn;
uniform sampler2D middle;
uniform sampler2D grains;
vec4 paint() {
    vec2 p = worldAt.xz, pixel = max(fwidth(p), vec2(0.012));
    // Blades and crumbs are too fine for the picture of a whole ground. From afar the grains melt into an even grey.
    float grain = texture(grains, p * vec2(0.19, 0.08)).r - 0.5;
    vec3 c = texture(lawn, lawnAt(p) * 0.5 + 0.5).rgb * (1.0 + 0.24 * grain);
#ifndef BARE
    if (abs(p.x) < Pitch.x && abs(p.y) < Pitch.y) c = mix(texture(middle, p / Pitch * 0.5 + 0.5).rgb * (1.0 + 0.10 * grain), vec3(0.96), lines(p, pixel));
#endif
#ifdef SHADOWS
    // In the shade a third of the sun's light is left.
    vec3 up = vec3(0.0, 1.0, 0.0), lit = plainLight(vec3(1.0), up, 1.0);
    c *= mix(sqrt(mix(around(up), lit, 0.3) / lit), vec3(1.0), sunlit());
#endif
    return vec4(mix(c, hazeSeen, mist * 0.6), 1.0);
}
#endif
