#ifdef PLAIN
#define FINISHED
vec4 paint() { return vec4(shade, 1.0); }
#else
vec4 paint() {
    vec3 light = tint.a > 1.0 ? tint.rgb * tint.a : shine(tint.rgb, normalize(normal), tint.a);
    return vec4(throughAir(light, 1.0), 1.0);
}
#endif
