// A stone that is not set yet: its bright edges.
uniform vec3 tint;
uniform float dream;          // how visible it is
out vec4 outColor;

void main()
{
    float pixel = length(fwidth(objPos));            // stones too small for lines glow evenly
    outColor = dreamColor(tint, 0.12 + 0.75 * facetEdge(0.05) * smoothstep(0.10, 0.03, pixel), dream);
}
