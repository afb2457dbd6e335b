// Metal, pearls and cloth that are not made yet: a rim of light.
in vec3 worldPos;
in vec3 worldNormal;
uniform vec3 eye;
uniform vec3 tint;
uniform float dream;          // how visible it is
out vec4 outColor;

void main()
{
    float facing = clamp(dot(normalize(worldNormal), normalize(eye - worldPos)), 0.0, 1.0);
    outColor = dreamColor(tint, 0.10 + 0.80 * pow(1.0 - facing, 1.8), dream);
}
