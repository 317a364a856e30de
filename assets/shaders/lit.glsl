#if defined(EASY) && defined(SKINNED)
#use weave
in vec3 second;               // the pattern's colour; PLAIN: as it is lit
#ifdef PLAIN
in vec3 paper;                // white, as it is lit
#else
vec3 worn() {
    vec4 ink = print();
    return mix(tint.rgb, second, secondColour()) * (1.0 - ink.a) + ink.rgb * ink.rgb / max(ink.a, 0.01);
}
#endif
#endif
#ifdef PLAIN
#define FINISHED
#if defined(EASY) && defined(SKINNED)
vec4 paint() {
    vec4 ink = print();
    return vec4(mix(shade, second, secondColour()) * (1.0 - ink.a) + ink.rgb * paper, isPrinted ? Written : 1.0);
}
#else
vec4 paint() { return vec4(shade, 1.0); }
#endif
#else
#ifndef EASY
#use matter
#endif
vec4 paint() {
#ifdef EASY
    if (tint.a > 1.0) return vec4(throughAir(tint.rgb * tint.a, 1.0), 1.0);
#ifdef SKINNED
    vec3 seen = throughAir(shine(worn(), normalize(normal), tint.a), 1.0);
    return vec4(seen, isPrinted ? Written : 1.0);
#else
    return vec4(throughAir(shine(tint.rgb, normalize(normal), tint.a), 1.0), 1.0);
#endif
#else
    if (tint.a > 1.0) return vec4(throughAir(tint.rgb * tint.a * openness * openness * (matter == Lamps ? lamps(worldAt) : matter == Windows ? homes(worldAt) : 1.0), 1.0), 1.0);
    vec3 colour = tint.rgb, n = normalize(normal);
    float gloss = tint.a;
    wear(colour, n, gloss);
    if (matter == Skin && uv.y > -0.25) gentle = 0.65;
    // Eyes have their glints painted in: any other gleam would make them grey.
    vec3 light = matter == Eyes ? plainLight(colour, n, openness) : shine(colour, n, gloss);
    if (matter == Skin) light = warmSkin(colour, light, n) + thinSkin(colour, n);
    float thick;
    if (matter == Hair) light += sheen(colour, n, strands(onHead(), thick));
    return vec4(throughAir(light, 1.0), 1.0);
#endif
}
#endif
