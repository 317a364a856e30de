// A polished floor. What stands on it was drawn from below, upside down.
uniform mat4 viewProjection;
uniform sampler2D mirror;
uniform float strength;

// The farther above the floor something is, the softer it lies in it.
vec3 mirrored() {
    vec4 p = viewProjection * vec4(worldAt, 1.0);
    vec2 at = p.xy / p.w * vec2(0.5, -0.5) + 0.5, soft = vec2(0.0018, 0.0045);
    vec3 c = texture(mirror, at).rgb * 0.4;
    c += (texture(mirror, at + soft).rgb + texture(mirror, at - soft).rgb) * 0.18;
    return c + (texture(mirror, at + soft * vec2(-2.0, 2.0)).rgb + texture(mirror, at + soft * vec2(2.0, -2.0)).rgb) * 0.12;
}

vec4 paint() {
    // One sees more of it the flatter one looks.
    vec3 v = normalize(eye - worldAt);
    float share = strength * (0.45 + 0.55 * pow(1.0 - clamp(v.y, 0.0, 1.0), 3.0));
#ifdef EASY
#define FINISHED
    return vec4(mix(sqrt(tint.rgb) * shade, mirrored(), share), 1.0);
#else
    vec3 seen = mirrored();
    return vec4(mix(shineFlat(tint.rgb, normalize(normal)) * openness, seen * seen, share), 1.0);
#endif
}
