// The numbers on the boards of a hall are to be read from afar. Close by they would hide in white who stands before them: there the board shows through.
uniform float quiet;          // 1 while one reads something else before them
#use hall
vec4 paint() {
    float there = mix(0.32, 1.0, smoothstep(9.0, 18.0, distance(eye, worldAt))) * (1.0 - 0.8 * quiet);
#ifdef PLAIN
#define FINISHED
    vec3 light = tint.a > 1.0 ? tint.rgb * tint.a : plainLight(tint.rgb, normalize(normal), 1.0);
    return vec4(min(sqrt(burning(light)), 1.0), 1.0) * there;
#else
    vec3 light = tint.a > 1.0 ? tint.rgb * tint.a : shine(tint.rgb, normalize(normal), tint.a);
    return vec4(throughAir(burning(light), 1.0), there);
#endif
}
