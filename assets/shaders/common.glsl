// Stands before every shader that says how a surface is painted. Such a file writes
//     vec4 paint()
// which answers the light that leaves the surface and how much of it is there. On the lowest quality PLAIN is defined, on
// the two lowest EASY: the processor itself may draw, and every sine counts. A line "#use NAME" brings in another file.
#ifdef PAINTED
// A picture of all of it, which is laid out later: no triangles bring anything along.
in vec2 across;
vec3 worldAt;
const vec4 tint = vec4(1.0), sunAt = vec4(0.0);
const float openness = 1.0;
#else
in vec4 tint;                 // the surface's own light and gloss
in float openness;            // shaded by what is close: 1 is free
in vec3 worldAt;
in vec3 normal;
in vec2 uv;
in vec4 sunAt;
in vec3 shade;                // lit at the corners. PLAIN: the finished colour. EASY, for painted surfaces: that of white ones
in float mist;
#endif
uniform float seconds;
uniform float opacity;
uniform sampler2D sunDepth;
const float Written = 0.988;  // so much of it is there where somebody is to read: nobody sees it, but edges.glsl leaves it alone
out vec4 finalColor;

#ifndef EASY
#use noise
uniform vec4 stands[4];       // the way to the middle of each (x, z), the cosine of half its breadth, its height
uniform vec4 ring;            // how far out they stand (0: nowhere), how high the rest of the ring is, clouds, floodlights

uniform vec4 fires[10];       // for each lamp that is near its place and one through the square of its reach, then its light

vec3 fireLight(vec3 n) {
    vec3 light = vec3(0.0);
#ifdef PAINTED
    return light;
#endif
    for (int i = 0; i < 10 && fires[i].w > 0.0; i += 2) {
        vec3 way = fires[i].xyz - worldAt;
        float near = max(0.0, 1.0 - dot(way, way) * fires[i].w);
        light += fires[i + 1].rgb * (near * near * (0.3 + 0.7 * max(0.0, dot(n, normalize(way)))));
    }
    return light;
}

uniform vec4 others[6];       // further lights from afar: for each the way to it, then its light

// They come from behind or aside, and so show best at the edges of what they light.
vec3 otherLight(vec3 n, vec3 v) {
    vec3 light = vec3(0.0);
    for (int i = 0; i < 6 && others[i + 1].w > 0.0; i += 2) {
        float to = max(0.0, dot(n, others[i].xyz) * 0.8 + 0.2);
        light += others[i + 1].rgb * to * to * (0.55 + 1.3 * pow(1.0 - clamp(dot(n, v), 0.0, 1.0), 2.0));
    }
    return light;
}

// How much of the sun comes past the stands and the clouds. By night the lamps leave the edge of the ground dim.
float openSky(vec3 at) {
    float far = length(at.xz);
    if (ring.w > 0.0) return mix(1.0, 1.0 - ring.w, smoothstep(0.35, 1.05, far / ring.x));
    if (far > ring.x * 1.3) return 1.0;
    vec2 way = normalize(sunFrom.xz), p = at.xz * min(1.0, (ring.x - 1.0) / max(far, 0.1));
    float along = dot(p, way), t = sqrt(along * along + ring.x * ring.x - dot(p, p)) - along;
    vec2 meets = (p + way * t) / ring.x;
    float over = at.y + t * sunFrom.y / length(sunFrom.xz), high = ring.y;
    for (int i = 0; i < 4; i++) high = max(high, stands[i].w * smoothstep(-0.003, 0.003, dot(meets, stands[i].xy) - stands[i].z));
    float soft = 0.3 + t * 0.012;
    float clouds = smoothstep(0.60, 0.78, noise(at.xz * 0.014 + vec2(0.021, 0.013) * seconds));
#ifdef PAINTED
    clouds = 0.0;             // they drift
#endif
    return smoothstep(-soft, soft, over - high) * (1.0 - ring.z * clouds);
}
#else
float openSky(vec3 at) { return 1.0; }
vec3 fireLight(vec3 n) { return vec3(0.0); }
vec3 otherLight(vec3 n, vec3 v) { return vec3(0.0); }
#endif

float sunlit() {
#ifdef SHADOWS
    vec3 p = sunAt.xyz;
    if (p.x < 0.0 || p.y < 0.0 || p.x > 1.0 || p.y > 1.0 || p.z > 1.0) return openSky(worldAt);
    vec2 pixel = 1.0 / vec2(textureSize(sunDepth, 0));
    float lit = 0.0;
#ifdef EASY
    for (int i = 0; i < 4; i++) lit += step(p.z - 0.0009, texture(sunDepth, p.xy + (vec2(i & 1, i >> 1) - 0.5) * pixel).r);
    return lit * 0.25;
#endif
    for (int y = 0; y < 3; y++)
        for (int x = 0; x < 3; x++)
            lit += step(p.z - 0.0009, texture(sunDepth, p.xy + (vec2(x, y) - 1.0) * pixel * 1.2).r);
    return lit / 9.0 * openSky(worldAt);
#else
    return openSky(worldAt);
#endif
}

float gentle = 0.0;           // how little the shadows of others show on it: a brim's edge across the eyes looks like dirt

// Soft light on matter of one colour, with a warm rim and a gleam on what is hard.
vec3 shine(vec3 colour, vec3 n, float gloss) {
#ifdef PLAIN
    return plainLight(colour, n, openness);
#else
    float toSun = dot(n, sunFrom), sun = mix(sunlit(), 1.0, gentle), wrap = clamp(toSun * 0.5 + 0.5, 0.0, 1.0);
    wrap *= sqrt(wrap);
    float key = wrap * mix(0.30, 1.0, sun * smoothstep(-0.35, 0.25, toSun));
    vec3 folds = mix(colour * vec3(0.62, 0.50, 0.66), vec3(1.0), openness);
    vec3 v = normalize(eye - worldAt);
    vec3 c = colour * (sunLight * key * mix(0.70, 1.0, openness) + (around(n) + otherLight(n, v)) * openness + fireLight(n)) * mix(folds, vec3(1.0), 0.45);
    float rim = pow(1.0 - clamp(dot(n, v), 0.0, 1.0), 3.2) * smoothstep(-0.4, 0.6, n.y);
    c += rim * vec3(1.0, 0.92, 0.78) * (0.16 + 0.30 * colour) * mix(0.5, 1.0, sun) * openness * openness;
    float gleam = pow(clamp(dot(n, normalize(sunFrom + v)), 0.0, 1.0), mix(14.0, 90.0, gloss));
    return c + gleam * mix(0.05, 0.55, gloss) * sun * sunLight * 0.7;
#endif
}

// Flat ground and far scenery: no rim, no gleam.
vec3 shineFlat(vec3 colour, vec3 n) {
    float toSun = dot(n, sunFrom), wrap = clamp(toSun * 0.5 + 0.5, 0.0, 1.0);
    wrap *= sqrt(wrap);
    return colour * (sunLight * (wrap * mix(0.30, 1.0, sunlit() * smoothstep(-0.35, 0.25, toSun))) + around(n) + fireLight(n));
}

// EASY: finishes a painted colour of the screen. Roots of light may be multiplied as light itself.
uniform vec3 hazeSeen;        // the haze as a colour of the screen
#ifdef PAINTED
vec3 throughAir(vec3 light, float share) { return light; }
#else
vec4 shaded(vec3 colour, float share) { return vec4(mix(colour * shade, hazeSeen, mist * share), 1.0); }

vec3 throughAir(vec3 light, float share) { return air(light, worldAt, share); }
#endif
