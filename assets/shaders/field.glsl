// Mown grass with the pitch in its middle, along z.
vec3 pitch(vec3 grass, vec2 p) {
    float soft = 0.02, a = abs(p.y), side = abs(p.x);
    vec3 clay = mix(vec3(0.64, 0.436, 0.185), vec3(0.74, 0.533, 0.25), 0.5 + 0.5 * sin(p.x * 2.0 + sin(p.y * 0.7)));
    vec3 c = mix(grass, clay, smoothstep(soft, -soft, side - 1.53) * smoothstep(soft, -soft, a - 14.2));
    float line = smoothstep(0.035, 0.02, abs(a - 11.8)) * step(side, 1.83)
               + smoothstep(0.035, 0.02, abs(a - 13.616)) * step(side, 1.32)
               + smoothstep(0.035, 0.02, abs(side - 1.32)) * step(11.8, a) * step(a, 14.2);
    return mix(c, vec3(0.94), clamp(line, 0.0, 1.0));
}

#ifdef PLAIN
#define FINISHED
vec4 paint() {
    vec2 p = worldAt.xz;
    vec3 c = fract(p.y * 0.15625) < 0.5 ? vec3(0.341, 0.640, 0.190) : vec3(0.270, 0.560, 0.161);
#ifndef BARE
    if (abs(p.x) < 1.9 && abs(p.y) < 14.5) c = sqrt(pitch(c * c, p));
#endif
#ifdef SHADOWS
    // In the shade a third of the sun's light is left.
    vec3 up = vec3(0.0, 1.0, 0.0), lit = plainLight(vec3(1.0), up, 1.0);
    c *= mix(sqrt(mix(around(up), lit, 0.3) / lit), vec3(1.0), sunlit());
#endif
    return shaded(c, 0.6);
}
#else
float tufts(vec2 p) {
    vec2 i = floor(p), f = fract(p);
    f *= f * (3.0 - 2.0 * f);
    vec4 h = fract(sin(dot(i, vec2(127.1, 311.7)) + vec4(0.0, 127.1, 311.7, 438.8)) * 43758.5453);
    return mix(mix(h.x, h.y, f.x), mix(h.z, h.w, f.x), f.y);
}

vec4 paint() {
    vec2 p = worldAt.xz;
    float stripe = smoothstep(-0.04, 0.04, sin(p.y * 3.14159 / 3.2));
    vec3 c = mix(vec3(0.073, 0.314, 0.026), vec3(0.116, 0.41, 0.036), stripe);
#ifndef EASY
    float near = clamp(1.3 - distance(eye, worldAt) / 26.0, 0.0, 1.0);
    c *= 0.95 + 0.10 * tufts(p * 0.9) + near * (0.22 * tufts(p * vec2(17.0, 8.0)) - 0.11);
#endif
    if (abs(p.x) < 1.9 && abs(p.y) < 14.5) c = pitch(c, p);
    return vec4(throughAir(shineFlat(c, vec3(0.0, 1.0, 0.0)), 0.6), 1.0);
}
#endif
