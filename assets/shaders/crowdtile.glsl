// The piece of crowd that stands for all of it on the lowest quality.
uniform float seconds;
#use people
in vec2 across;
uniform vec3 seats;
out vec4 finalColor;
void main() { finalColor = vec4(sqrt(people(across * vec2(46.0, 10.0), seats)), 1.0); }
