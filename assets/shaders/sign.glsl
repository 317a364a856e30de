// The numbers on the boards of a hall are to be read from afar. Close by they would hide in white who stands before them: there the board shows through.
vec4 paint() {
    float there = mix(0.16, 1.0, smoothstep(10.0, 20.0, distance(eye, worldAt)));
#ifdef PLAIN
#define FINISHED
    return vec4(tint.a > 1.0 ? min(sqrt(tint.rgb * tint.a), 1.0) : shaded(sqrt(tint.rgb), 1.0).rgb, 1.0) * there;
#else
    vec3 light = tint.a > 1.0 ? tint.rgb * tint.a : shine(tint.rgb, normalize(normal), tint.a);
    return vec4(throughAir(light, 1.0), there);
#endif
}
