// Boosters, blockers and currency are modelled as distance fields ("sculptures"), baked once to
// sprites. Each file in sculptures/ supplies  vec2 map(vec3 p)  = (distance, material).
// The sculpture sits in -1..1, z towards the player; one that is two cells wide or high fills the same space.
in vec2 uv;
uniform float turn;           // what moves: pose 0..1; what has steps or colours: their number from 0
uniform float golden;         // 1 = golden booster: gold with blue enamel
uniform float span;           // how many cells the picture covers
uniform float seamless;       // 1 = straight view, so that neighbouring cells join
out vec4 outColor;

// Materials. ICE is drawn half transparent, GLASS shows what it holds, SPARK and EMBER shine by themselves.
const float GOLD = 0.0, STEEL = 1.0, RUBY = 2.0, IVORY = 3.0, BLUE = 4.0, WOOD = 5.0, VELVET = 6.0,
            MARBLE = 7.0, ICE = 8.0, PINK = 9.0, NIGHT = 10.0, MIRROR = 11.0, GREEN = 12.0, SPARK = 13.0,
            VIOLET = 14.0, PEARL = 15.0, BRONZE = 16.0, LEAF = 17.0, CLAY = 18.0, TURQUOISE = 19.0, ROSE = 20.0,
            PAPER = 21.0, AMBER = 22.0, WHITE = 23.0, SLATE = 24.0, EMBER = 25.0, TEAL = 26.0, SKY = 27.0, DIAMOND = 28.0, PLUM = 29.0,
            FUCHSIA = 30.0, CYAN = 31.0, GLASS = 32.0;
const vec4 PAINT[32] = vec4[](      // colour; shine: 0 matte, 0.5 glazed, 1 metal
    vec4(1.00, 0.66, 0.24, 1.0), vec4(0.62, 0.63, 0.72, 1.0), vec4(0.80, 0.03, 0.10, 0.5), vec4(0.93, 0.85, 0.73, 0.5), vec4(0.05, 0.16, 0.62, 0.5),
    vec4(0.47, 0.19, 0.07, 0.35), vec4(0.46, 0.02, 0.13, 0.0), vec4(0.80, 0.75, 0.74, 0.45), vec4(0.55, 0.86, 1.00, 0.5), vec4(0.95, 0.42, 0.47, 0.5),
    vec4(0.12, 0.09, 0.22, 0.5), vec4(0.80, 0.78, 0.86, 1.0), vec4(0.02, 0.45, 0.24, 0.5), vec4(1.00, 0.95, 0.68, 1.0), vec4(0.33, 0.08, 0.62, 0.5),
    vec4(0.88, 0.78, 0.77, 0.5), vec4(0.72, 0.38, 0.17, 1.0), vec4(0.10, 0.36, 0.08, 0.2), vec4(0.48, 0.14, 0.08, 0.1), vec4(0.06, 0.62, 0.62, 0.5),
    vec4(0.90, 0.22, 0.36, 0.2), vec4(0.98, 0.84, 0.66, 0.05), vec4(0.95, 0.55, 0.05, 0.5), vec4(0.95, 0.95, 1.00, 0.5), vec4(0.26, 0.26, 0.36, 0.5),
    vec4(1.00, 0.45, 0.12, 1.0), vec4(0.04, 0.24, 0.30, 0.0), vec4(0.34, 0.66, 0.92, 0.5), vec4(0.86, 0.92, 1.00, 1.0), vec4(0.17, 0.04, 0.20, 0.0),
    vec4(0.78, 0.01, 0.44, 0.5), vec4(0.00, 0.52, 0.88, 0.5));

mat2 rot(float a) { float c = cos(a), s = sin(a); return mat2(c, -s, s, c); }
float smin(float a, float b, float k) { float h = max(k - abs(a - b), 0.0) / k; return min(a, b) - h * h * k * 0.25; }
float smax(float a, float b, float k) { return -smin(-a, -b, k); }
vec2 join(vec2 a, vec2 b) { return a.x < b.x ? a : b; }
float sphere(vec3 p, float r) { return length(p) - r; }
float ellipsoid(vec3 p, vec3 r) { float k = length(p / r); return k * (k - 1.0) / length(p / (r * r)); }
float box(vec3 p, vec3 b, float r) { vec3 q = abs(p) - b + r; return length(max(q, 0.0)) + min(max(q.x, max(q.y, q.z)), 0.0) - r; }
float torus(vec3 p, float R, float r) { return length(vec2(length(p.xy) - R, p.z)) - r; }
float capsule(vec3 p, vec3 a, vec3 b, float r) { vec3 ab = b - a; float t = clamp(dot(p - a, ab) / dot(ab, ab), 0.0, 1.0); return length(p - a - ab * t) - r; }
float cylinderY(vec3 p, float r, float h, float round) { vec2 d = vec2(length(p.xz) - r, abs(p.y) - h) + round; return min(max(d.x, d.y), 0.0) + length(max(d, 0.0)) - round; }
float cylinderZ(vec3 p, float r, float h, float round) { return cylinderY(p.xzy, r, h, round); }
float hash(vec2 p) { p = fract(p * vec2(0.1031, 0.1130) + 0.37); p += dot(p, p.yx + 33.33); return fract((p.x + p.y) * p.x); }
float noise(vec2 p)
{
    vec2 i = floor(p), f = fract(p);
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + vec2(1, 1)), f.x), f.y);
}

// Outlines of the five colours in play, in the order ruby, sapphire, emerald, topaz, diamond; about 1 high.
float gemOutline(vec2 q, float colour)
{
    q.x = abs(q.x);
    if (colour < 0.5) return q.x * 0.72 + abs(q.y) * 0.69 - 0.36;
    if (colour < 1.5) return q.y > 0.054 ? q.x * 0.842 + q.y * 0.54 - 0.27 : length(q + vec2(0.0, 0.13)) - 0.34;
    if (colour < 2.5) return max(max(q.x - 0.34, abs(q.y) - 0.46), (q.x + abs(q.y)) * 0.707 - 0.46);
    if (colour < 3.5) return max(q.x * 0.87 + q.y * 0.5 - 0.25, -q.y - 0.33);
    return length(q) - 0.42;
}
float enamel(float colour) { return colour < 0.5 ? RUBY : colour < 1.5 ? BLUE : colour < 2.5 ? GREEN : colour < 3.5 ? AMBER : WHITE; }

// Distance to a jagged line from top to bottom.
float crack(vec2 q)
{
    vec2 zigzag = abs(fract(q.yy * vec2(1.4, 3.7) + vec2(0.2, 0.0)) - 0.5);
    return abs(q.x + 0.30 * zigzag.x + 0.10 * zigzag.y - 0.08);
}

float opened = 0.0;           // 1 once the ray has passed glass
vec2 glass(vec2 r, float d) { return opened > 0.5 ? r : join(r, vec2(d, GLASS)); }

vec2 map(vec3 p);              // distance and material; every model of sculptures/ defines it

vec4 shade(vec3 p, vec3 dir, vec3 n, float id, float lit, float ao)
{
    vec4 m = PAINT[int(id + 0.5)];
    if (golden > 0.5 && (id == FUCHSIA || id == MIRROR)) m = vec4(1.00, 0.62, 0.16, 1.0);
    float grain = noise(id == WOOD ? vec2(p.x * 2.0 + p.z * 2.0, p.y * 22.0) : id == ICE ? p.xy * 5.0 : p.xy * 2.3 + 0.5 * sin(p.yx * 7.0 + p.xy * 3.0));
    vec3 rainbow = cos(6.283 * (vec3(0.0, 0.33, 0.67) + 0.55 * n.x + 0.45 * n.y));
    if (id == WOOD) m.rgb = mix(vec3(0.36, 0.13, 0.05), vec3(0.58, 0.25, 0.09), grain);
    if (id == MARBLE) m.rgb = mix(vec3(0.42, 0.36, 0.42), vec3(0.83, 0.78, 0.76), smoothstep(0.0, 0.09, abs(grain - 0.5)));
    if (id == LEAF) m.rgb *= 0.65 + 0.7 * grain;
    if (id == PEARL) m.rgb += 0.09 * rainbow;
    if (id == MIRROR && golden < 0.5) m.rgb = 0.5 + 0.5 * cos(6.283 * (vec3(0.0, 0.33, 0.67) + 0.75 * n.x + 0.3 * n.y));

    float facing = max(-dot(n, dir), 0.0), back = (1.0 - facing) * (1.0 - facing), rim = back * back;
    if (id == SPARK || id == EMBER) return vec4(mix(m.rgb * vec3(1.0, 0.68, 0.36), m.rgb, smoothstep(0.2, 1.0, facing)), 1.0);
    if (id == FUCHSIA || id == CYAN) m.rgb *= 0.35 + 0.75 * facing;      // deep enamel
    vec3 soft = vec3(1.0, 0.93, 0.82) * max(dot(n, KEY_DIR), 0.0) * lit * 1.15 + vec3(0.42, 0.36, 0.42) * ao * (0.75 + 0.4 * n.y)
              + vec3(0.55, 0.62, 0.85) * max(dot(n, FILL_DIR), 0.0) * 0.35 * ao;
    bool metal = m.a > 0.9;
    vec3 r = reflect(dir, n), c;
    vec3 room = studio(metal ? normalize(r + vec3(p.xy, 0.0) * 1.1) : r, id == MIRROR ? 0.0 : metal ? 0.16 : 0.04) * (0.42 + 0.58 * lit);
    if (metal) c = m.rgb * (0.42 * smoothstep(0.1, 1.0, r.z + 0.35 * r.y - 0.25 * r.x) + room * 0.9 + soft * 0.35) * mix(0.45, 1.0, ao) + rim * 0.25 * m.rgb;
    else c = m.rgb * soft + room * m.a * (0.10 + 0.4 * rim) * ao;
    if (m.a == 0.0) c += m.rgb * 0.8 * back;     // velvet sheen
    if (id == MIRROR) c += m.rgb * (golden > 0.5 ? 0.15 : 0.3);      // coloured lamps all round
    float alpha = 1.0;
    if (id == ICE)
    {
        float frost = smoothstep(0.55, 1.0, max(abs(p.x), abs(p.y)) + 0.14 * grain - 0.02) + smoothstep(0.10, 0.16, p.z) * 0.35;
        alpha = min(0.14 + 0.42 * frost + 0.6 * (1.0 - smoothstep(0.6, 0.97, n.z)), 0.94);
        c += vec3(0.25, 0.32, 0.36) * (0.5 + frost);
    }
    return vec4(toScreen(c) * alpha, alpha);
}

// The lights reflected by a pane; they lie over what is behind it.
vec4 pane(vec3 dir, vec3 n)
{
    vec3 r = reflect(dir, n);
    float rim = 1.0 + dot(n, dir), shine = softbox(r, KEY_DIR, 0.94, 0.03) + 0.35 * softbox(r, FILL_DIR, 0.95, 0.04);
    return vec4(mix(vec3(0.78, 0.88, 1.0), vec3(1.0), shine), 1.0) * clamp(0.10 + 0.65 * rim * rim + 0.75 * shine, 0.0, 0.95);
}

// The corners of a tetrahedron, 1 to 4.
vec3 corner(int i) { return i == 1 ? vec3(1, -1, -1) : i == 2 ? vec3(-1, -1, 1) : i == 3 ? vec3(-1, 1, -1) : vec3(1, 1, 1); }

// One loop with a single call of map(): it walks to the surface, then feels for its normal, its corners and
// its shadow. In software this compiles and runs several times faster than one loop for each.
void main()
{
    vec3 target = vec3(uv * span, 0.0);
    vec3 eye = seamless > 0.5 ? target + vec3(0.0, 0.0, 6.0) : vec3(0.0, 0.9, 6.0);
    vec3 dir = normalize(target - eye), at = eye + dir * 4.2, hit = at, n = vec3(0.0);
    float t = 4.2, s = 0.04, lit = 1.0, dark = 0.0, id = 0.0;
    vec4 front = vec4(0.0);
    int job = 0;                  // 0 walk, 1-4 normal, 5-8 occlusion, 9 shadow, 10 done
    for (int i = 0; i < 140 && job < 10; i++)
    {
        vec2 h = map(at);
        if (job == 0)
        {
            if (h.x < 0.0012) { hit = at; id = h.y; n = vec3(0.0); job = 1; }
            else if (t > 8.2) break;
            else t += h.x * 0.85;
        }
        else if (job < 5) { n += h.x * corner(job); job++; if (job == 5) n = normalize(n); }
        else if (job < 9) { float k = float(job - 4); dark += (0.05 * k - h.x) / (k * k); job++; }
        else { lit = min(lit, 9.0 * h.x / s); s += clamp(h.x, 0.03, 0.2); if (lit < 0.01 || s > 2.0) job = 10; }

        if (job == 5 && id == GLASS) { front = pane(dir, n); opened = 1.0; job = 0; }
        if (job == 0) at = eye + dir * t;
        else if (job < 5) at = hit + 0.002 * corner(job);
        else if (job < 9) { opened = 1.0; at = hit + n * 0.05 * float(job - 4); }
        else at = hit + n * 0.01 + KEY_DIR * s;
    }
    vec4 back = job > 4 ? shade(hit, dir, n, id, clamp(lit, 0.0, 1.0), clamp(1.0 - 4.0 * dark, 0.25, 1.0)) : vec4(0.0);
    outColor = front + back * (1.0 - front.a);
    if (outColor.a == 0.0) discard;
}
