// Softens a small picture along one way.
uniform sampler2D picture;
uniform vec2 pixel;           // one step that way
in vec2 across;
out vec4 finalColor;
void main() {
    vec3 c = texture(picture, across).rgb * 0.204;
    c += (texture(picture, across + pixel * 1.41).rgb + texture(picture, across - pixel * 1.41).rgb) * 0.236;
    c += (texture(picture, across + pixel * 3.30).rgb + texture(picture, across - pixel * 3.30).rgb) * 0.113;
    c += (texture(picture, across + pixel * 5.20).rgb + texture(picture, across - pixel * 5.20).rgb) * 0.049;
    finalColor = vec4(c, 1.0);
}
