// Cloth in the wind: folds of light run along it.
vec4 paint() {
    float fold = 0.90 + 0.16 * sin((worldAt.x + worldAt.z) * 1.9 - worldAt.y * 0.7 - seconds * 5.5);
#ifdef PLAIN
#define FINISHED
    return shaded(sqrt(tint.rgb) * fold, 1.0);
#else
    return vec4(throughAir(shineFlat(tint.rgb * fold * fold, normalize(normal)), 1.0), 1.0);
#endif
}
