// The soft pads of the rope, and the shadow at their foot: what is written on them comes round, as often as there are pads.
uniform sampler2D picture;
vec4 paint() {
    vec4 c = texture(picture, uv);
#ifdef PLAIN
#define FINISHED
    return vec4(mix(c.rgb * shade, hazeSeen * c.a, mist), c.a * Written);
#else
    vec3 colour = c.rgb / max(c.a, 0.01);
    return vec4(throughAir(shine(colour * colour, normalize(normal), 0.22), 1.0), c.a);
#endif
}
