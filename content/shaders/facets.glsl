// The facets of a cut stone.
in vec3 objPos;
flat in vec3 objNormal;
uniform vec4 planes[48];      // xyz outward normal, w distance; the mirror images at -x belong to the stone, too
uniform int planeCount;

// How close a point is to the edge of its facet: 1 on the edge, 0 from the width on.
float facetEdge(float width)
{
    float nearest = 1e9;
    for (int i = 0; i < planeCount; i++)
    {
        for (int side = -1; side <= 1; side += 2)
        {
            vec3 facet = vec3(float(side) * planes[i].x, planes[i].yz);
            float turn = dot(facet, objNormal);
            if (turn < 0.9995) nearest = min(nearest, (planes[i].w - dot(facet, objPos)) / sqrt(1.0 - turn * turn));
        }
    }
    return 1.0 - smoothstep(0.3 * width, width, nearest);
}
