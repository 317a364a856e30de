// The numbers on the boards of a hall are to be read from afar. Close by they would hide in white who stands before them: there the board shows through.
uniform float quiet;          // 1 while one reads something else before them
#use hall
vec4 paint() {
    float there = mix(0.32, 1.0, smoothstep(9.0, 18.0, distance(eye, worldAt))) * (1.0 - 0.8 * quiet);
#ifdef PLAIN
#define FINISHED
    return vec4(min(burning(tint.a > 1.0 ? sqrt(tint.rgb * tint.a) : shaded(sqrt(tint.rgb), 1.0).rgb), 1.0), 1.0) * there;
#else
    vec3 seen = burning(sqrt(tint.a > 1.0 ? tint.rgb * tint.a : shine(tint.rgb, normalize(normal), tint.a)));
    return vec4(throughAir(seen * seen, 1.0), there);
#endif
}
