// The mood of a place lies over the finished picture.
uniform vec4 gradeDark;        // multiplies what is dark; how much deeper it gets
uniform vec4 gradeBright;      // multiplies what is bright; how colourful all is
vec3 graded(vec3 c) {
    float light = dot(c, vec3(0.30, 0.59, 0.11));
    return mix(vec3(light), c, gradeBright.a) * mix(gradeDark.rgb, gradeBright.rgb, light) * (1.0 + gradeDark.a * (light - 0.5) * (1.0 - light));
}
