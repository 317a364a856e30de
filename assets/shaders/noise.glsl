// Soft noise from 0 to 1, the same at the same place.
float scatter(vec2 cell) {
    vec3 p = fract(cell.xyx * 0.1031);
    p += dot(p, p.yzx + 33.33);
    return fract((p.x + p.y) * p.z);
}

float smoothNoise(vec2 p) {
    vec2 i = floor(p), f = fract(p), e = vec2(0.0, 1.0);
    f *= f * (3.0 - 2.0 * f);
    return mix(mix(scatter(i), scatter(i + e.yx), f.x), mix(scatter(i + e), scatter(i + 1.0), f.x), f.y);
}

// The same from a picture of random grains, which comes round after 256 cells. It takes a tenth of the time, but its slopes are too rough to turn a surface by them.
#ifdef EASY
float noise(vec2 p) { return smoothNoise(p); }
#else
uniform sampler2D grains;
float noise(vec2 p) {
    vec2 i = floor(p), f = p - i;
    return textureLod(grains, (i + f * f * (3.0 - 2.0 * f) + 0.5) / 256.0, 0.0).r;
}
#endif
