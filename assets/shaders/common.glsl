// Stands before every shader that says how a surface is painted. Such a file writes
//     vec4 paint()
// which answers the light that leaves the surface and how much of it is there. All colours are light, as it adds up:
// square a colour to get its light.
in vec4 tint;                 // the surface's own colour and gloss
in float openness;
in vec3 worldAt;
in vec3 normal;
in vec2 uv;
in vec4 sunAt;
uniform vec3 eye;
uniform vec3 sunFrom;         // towards the sun
uniform vec3 sunLight;
uniform vec3 skyLight;
uniform vec3 groundLight;
uniform vec4 haze;            // its light, and how much at most
uniform vec2 hazeReach;       // where it begins, and one through how far it grows
uniform float seconds;
uniform float opacity;
uniform sampler2D sunDepth;
out vec4 finalColor;

float sunlit() {
#ifdef SHADOWS
    vec3 p = sunAt.xyz;
    if (p.x < 0.0 || p.y < 0.0 || p.x > 1.0 || p.y > 1.0 || p.z > 1.0) return 1.0;
    vec2 pixel = 1.0 / vec2(textureSize(sunDepth, 0));
    float lit = 0.0;
    for (int y = 0; y < 3; y++)
        for (int x = 0; x < 3; x++)
            lit += step(p.z - 0.0009, texture(sunDepth, p.xy + (vec2(x, y) - 1.0) * pixel * 1.2).r);
    return lit / 9.0;
#else
    return 1.0;
#endif
}

// Soft light on matter of one colour, with a warm rim and a gleam on what is hard.
vec3 shine(vec3 colour, vec3 n, float gloss) {
    float toSun = dot(n, sunFrom), sun = sunlit(), wrap = clamp(toSun * 0.5 + 0.5, 0.0, 1.0);
    wrap *= sqrt(wrap);
    vec3 around = mix(groundLight, skyLight, n.y * 0.5 + 0.5);
#ifdef PLAIN
    return colour * (sunLight * (wrap * (0.3 + 0.7 * smoothstep(-0.35, 0.25, toSun)) * (0.7 + 0.3 * openness)) + around * openness) * (0.78 + 0.22 * openness);
#else
    float key = wrap * mix(0.30, 1.0, sun * smoothstep(-0.35, 0.25, toSun));
    vec3 folds = mix(colour * vec3(0.62, 0.50, 0.66), vec3(1.0), openness);
    vec3 c = colour * (sunLight * key * mix(0.70, 1.0, openness) + around * openness) * mix(folds, vec3(1.0), 0.45);
    vec3 v = normalize(eye - worldAt);
    float rim = pow(1.0 - clamp(dot(n, v), 0.0, 1.0), 3.2) * smoothstep(-0.4, 0.6, n.y);
    c += rim * vec3(1.0, 0.92, 0.78) * (0.16 + 0.30 * colour) * mix(0.5, 1.0, sun);
    float gleam = pow(clamp(dot(n, normalize(sunFrom + v)), 0.0, 1.0), mix(14.0, 90.0, gloss));
    return c + gleam * mix(0.05, 0.55, gloss) * sun * sunLight * 0.7;
#endif
}

// Flat ground and far scenery: no rim, no gleam.
vec3 shineFlat(vec3 colour, vec3 n) {
    float toSun = dot(n, sunFrom), wrap = clamp(toSun * 0.5 + 0.5, 0.0, 1.0);
    wrap *= sqrt(wrap);
    return colour * (sunLight * (wrap * mix(0.30, 1.0, sunlit() * smoothstep(-0.35, 0.25, toSun))) + mix(groundLight, skyLight, n.y * 0.5 + 0.5));
}

vec3 throughAir(vec3 light, float share) {
    return mix(light, haze.rgb, clamp((distance(eye, worldAt) - hazeReach.x) * hazeReach.y, 0.0, 1.0) * haze.a * share);
}

vec4 paint();

void main() {
#ifndef OPAQUE
    // Seen through: a fine pattern of dots, which needs no order.
    if (opacity < 1.0) {
        ivec2 dot4 = ivec2(gl_FragCoord.xy) & 3;
        int rank = ((dot4.x ^ dot4.y) & 1) * 8 + (dot4.y & 1) * 4 + (((dot4.x ^ dot4.y) >> 1) & 1) * 2 + ((dot4.y >> 1) & 1);
        if (opacity * 16.0 < float(rank) + 0.5) discard;
    }
#endif
    vec4 c = paint();
    finalColor = vec4(sqrt(max(c.rgb, 0.0)) * c.a, c.a);
}
