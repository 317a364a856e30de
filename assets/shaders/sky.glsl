in vec3 worldAt;              // the direction of sight
uniform vec3 skyTop;
uniform vec3 skyBottom;
out vec4 finalColor;
void main() {
    float up = clamp(normalize(worldAt).y * 2.2, 0.0, 1.0);
    finalColor = vec4(mix(skyBottom, skyTop, sqrt(up)), 1.0);
}
