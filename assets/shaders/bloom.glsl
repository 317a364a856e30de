// The finished picture with the light that spills from what shines, and a little less of it in the corners.
#use grading
uniform sampler2D picture;
uniform sampler2D spilled;
uniform sampler2D wide;
in vec2 across;
out vec4 finalColor;
void main() {
    vec3 c = graded(texture(picture, across).rgb), light = texture(spilled, across).rgb * 0.55 + texture(wide, across).rgb * 0.75;
    vec2 aside = across - 0.5;
    finalColor = vec4((1.0 - (1.0 - c) * (1.0 - min(light, 0.9))) * (1.0 - 0.32 * dot(aside, aside)), 1.0);
}
