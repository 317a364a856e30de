// Brings the points of all meshes to their place in the world, in the game's own left-handed space.
#ifdef FLAT
layout(location = 0) in vec3 at;
layout(location = 1) in vec2 textureAt;
layout(location = 2) in vec4 colour;
uniform mat4 viewProjection;
out vec2 uv;
out vec4 tint;
out vec3 worldAt;
void main() {
    uv = textureAt;
    tint = colour;
    worldAt = at;
    gl_Position = viewProjection * vec4(at, 1.0);
}
#elif defined(SKY)
layout(location = 0) in vec3 at;            // one triangle that covers the view, behind everything
uniform vec3 forward;
uniform vec3 sideways;
uniform vec3 upwards;
out vec3 worldAt;
out vec2 across;
out vec2 domeAt;                            // EASY: where this part of the sky is on its picture, close enough between the corners of a grid
void main() {
    across = at.xy * 0.5 + 0.5;
    worldAt = forward + sideways * at.x + upwards * at.y;
    vec3 sight = normalize(worldAt);
    domeAt = sight.xz / max(1.0 + sight.y, 0.3) / 2.2 + 0.5;
    gl_Position = vec4(at.xy, 1.0, 1.0);
}
#else
layout(location = 0) in vec3 at;
layout(location = 1) in vec4 normalAt;
layout(location = 2) in vec2 textureAt;
layout(location = 3) in vec4 style;         // number in the palette, openness, what it is made of
layout(location = 4) in vec4 bone;
layout(location = 5) in vec4 weight;
uniform mat4 viewProjection;
uniform mat4 sunViewProjection;
uniform vec4 world[3];                      // rows: each makes one coordinate
uniform vec4 palette[64];                   // light, gloss; above 1 the surface glows
#if defined(SKINNED) || defined(COPIED)
uniform vec4 bones[144];                    // three rows each; for copies where each of them stands
#endif
out vec4 tint;
out float openness;                         // shaded by what is close: 1 is free
out vec3 worldAt;
out vec3 normal;
out vec2 uv;
out vec4 sunAt;
out vec3 shade;
out float mist;                             // how much of the haze lies before it
#if !defined(EASY) || defined(SKINNED)
out vec3 rest;                              // where it is on a figure that stands still
flat out int matter;
#endif
#if defined(EASY) && defined(SKINNED)
out vec3 second;                            // the other colour of a patterned shirt
uniform vec4 weave;
#ifdef PLAIN
out vec3 paper;                             // what white on it looks like
#endif
#endif
#use light
#if !defined(SKINNED) && !defined(COPIED)
uniform vec4 ring;                          // how far out the stands are, and how much the floodlights leave dark
#endif

#if defined(PLAIN) && defined(SKINNED)
// Figures are what one looks at: also where light is only reckoned at the corners they have warm cheeks, a rim and a gleam.
vec3 alive(vec3 colour, vec3 n, float gloss) {
    const int Skin = 3, Eyes = 9;
    if (int(style.z + 0.5) == Eyes) return plainLight(colour, n, openness);
    if (int(style.z + 0.5) == Skin && textureAt.y > -0.2) {
        vec2 cheek = vec2(abs(at.x) * 0.82 - 0.090, textureAt.y + 0.046) / vec2(0.036, 0.030), nose = vec2(at.x * 0.82, textureAt.y + 0.038) / vec2(0.026, 0.022);
        colour *= mix(vec3(1.0), vec3(1.02, 0.66, 0.60), smoothstep(0.02, 0.09, textureAt.x) * (0.55 * exp(-dot(cheek, cheek)) + 0.45 * exp(-dot(nose, nose))));
    }
    vec3 v = normalize(eye - worldAt), lit = plainLight(colour, n, openness);
    if (int(style.z + 0.5) == Skin) lit = warmSkin(colour, lit, n);
    float rim = 1.0 - clamp(dot(n, v), 0.0, 1.0), gleam = clamp(dot(n, normalize(sunFrom + v)), 0.0, 1.0);
    gleam *= gleam; gleam *= gleam; gleam *= gleam;
    return lit + rim * rim * rim * smoothstep(-0.4, 0.6, n.y) * vec3(1.0, 0.92, 0.78) * (0.12 + 0.30 * colour)
        + gleam * gleam * (0.035 + 0.32 * gloss) * openness * sunLight;
}
#else
vec3 alive(vec3 colour, vec3 n, float gloss) { return plainLight(colour, n, openness); }
#endif

vec3 place(vec4 rows[3], vec4 p) { return vec3(dot(rows[0], p), dot(rows[1], p), dot(rows[2], p)); }

void main() {
    vec4 p = vec4(at, 1.0), n = vec4(normalAt.xyz, 0.0);
#ifdef SKINNED
    ivec4 b = ivec4(bone + 0.5) * 3;
    vec4 rows[3];
    for (int i = 0; i < 3; i++)
        rows[i] = bones[b.x + i] * weight.x + bones[b.y + i] * weight.y + bones[b.z + i] * weight.z + bones[b.w + i] * weight.w;
    p.xyz = place(rows, p);
    n.xyz = place(rows, n);
#endif
#ifdef COPIED
    int copy = gl_InstanceID * 3;
    vec4 stand[3] = vec4[3](bones[copy], bones[copy + 1], bones[copy + 2]);
    worldAt = place(stand, p);
    normal = place(stand, n);
#else
    worldAt = place(world, p);
    normal = place(world, n);
#endif
    uv = textureAt;
    tint = palette[int(style.x + 0.5)];
#if !defined(SKINNED) && !defined(COPIED)
    // Floodlights shine inwards: what stands behind them lies in the dark.
    if (ring.w > 0.0 && tint.a <= 1.0) tint.rgb *= 1.0 - 0.86 * smoothstep(1.16, 1.34, length(worldAt.xz) / ring.x);
#endif
    openness = style.y / 255.0;
#if !defined(EASY) || defined(SKINNED)
    rest = at;
    matter = int(style.z + 0.5);
#endif
#ifdef SHADOWS
    sunAt = sunViewProjection * vec4(worldAt + normalize(normal) * 0.012, 1.0) * 0.5 + 0.5;
#else
    sunAt = vec4(0.0);
#endif
#if defined(EASY) && defined(WHITE)
    // Painted later: only light and air matter here.
    shade = sqrt(plainLight(vec3(1.0), normalize(normal), openness));
    mist = clamp((distance(eye, worldAt) - hazeReach.x) * hazeReach.y, 0.0, 1.0) * haze.a;
#elif defined(PLAIN)
    shade = sqrt(air(tint.a > 1.0 ? tint.rgb * tint.a * openness * openness : alive(tint.rgb, normalize(normal), tint.a), worldAt, 1.0));
#else
    shade = vec3(1.0);
#endif
#if defined(EASY) && defined(SKINNED)
    second = weave.rgb;
#ifdef PLAIN
    if (weave.w > 0.5) second = sqrt(air(alive(weave.rgb, normalize(normal), 0.0), worldAt, 1.0));
    paper = matter == 1 ? sqrt(air(plainLight(vec3(1.0), normalize(normal), openness), worldAt, 1.0)) : vec3(1.0);
#endif
#endif
    gl_Position = viewProjection * vec4(worldAt, 1.0);
}
#endif
