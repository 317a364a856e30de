// A board of a hall, made of lamps.
#ifndef EASY
#use matter
#endif
#use hall
vec4 paint() {
#ifdef PLAIN
#define FINISHED
    return vec4(min(burning(tint.a > 1.0 ? sqrt(tint.rgb * tint.a) * openness : shaded(sqrt(tint.rgb), 1.0).rgb), 1.0), 1.0);
#else
    vec3 light = tint.a > 1.0 ? tint.rgb * tint.a * openness * openness : shine(tint.rgb, normalize(normal), tint.a);
#ifndef EASY
    if (matter == Lamps) light *= lamps(worldAt);
#endif
    vec3 seen = burning(sqrt(light));
    return vec4(throughAir(seen * seen, 1.0), 1.0);
#endif
}
