// A board of a hall, made of lamps.
#ifndef EASY
#use matter
#endif
#use hall
vec4 paint() {
#ifdef PLAIN
#define FINISHED
    vec3 light = burning(tint.a > 1.0 ? tint.rgb * tint.a * openness * openness : plainLight(tint.rgb, normalize(normal), openness));
    return vec4(min(sqrt(light), 1.0), 1.0);
#else
    vec3 light = tint.a > 1.0 ? tint.rgb * tint.a * openness * openness : shine(tint.rgb, normalize(normal), tint.a);
#ifndef EASY
    if (matter == Lamps) light *= lamps(worldAt);
#endif
    return vec4(throughAir(burning(light), 1.0), 1.0);
#endif
}
