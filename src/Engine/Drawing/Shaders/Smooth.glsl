// Copies a finished picture, and softens the steps of slanted edges.
#ifdef VERTEX
void main() { gl_Position = vec4(Position.xy * 2, 0, 1); }
#endif

#ifdef FRAGMENT
uniform sampler2D ColourMap;

vec4 neighbour(int x, int y) { return texelFetch(ColourMap, ivec2(gl_FragCoord.xy) + ivec2(x, y), 0); }

float light(vec4 colour) { return dot(colour.rgb, vec3(0.3, 0.6, 0.1)); }

void main()
{
    Result = neighbour(0, 0);
#ifdef Softens
#ifdef Marked
    // A text on a panel is smooth already, and would only blur.
    if (Result.a < 0.5)
        return;
#endif
    vec4 upper = neighbour(0, 1), lower = neighbour(0, -1), left = neighbour(-1, 0), right = neighbour(1, 0);
    vec2 slope = vec2(light(right) - light(left), light(upper) - light(lower));
    float steepness = max(abs(slope.x), abs(slope.y));
    if (steepness < 0.08)
    {
        // A single pixel that stands out is a crumb of something thinner.
        vec4 around = 0.25 * (upper + lower + left + right);
        Result = mix(Result, around, smoothstep(0.1, 0.3, abs(light(Result) - light(around))));
        return;
    }
    // Mixes with what lies along the edge, where the step begins and ends.
    // PERF: single texels cost the processor a third of what a place between them does.
    vec2 along = vec2(-slope.y, slope.x) / steepness;
    ivec2 corner = ivec2(sign(along));
    vec4 ahead = abs(along.x) > abs(along.y) ? (along.x > 0.0 ? right : left) : (along.y > 0.0 ? upper : lower);
    vec4 behind = abs(along.x) > abs(along.y) ? (along.x > 0.0 ? left : right) : (along.y > 0.0 ? lower : upper);
    float aside = min(abs(along.x), abs(along.y));
    ahead = mix(ahead, neighbour(corner.x, corner.y), aside);
    behind = mix(behind, neighbour(-corner.x, -corner.y), aside);
    ivec2 far = ivec2(round(2 * along));
    Result = 0.25 * (Result + ahead + behind) + 0.125 * (neighbour(far.x, far.y) + neighbour(-far.x, -far.y));
#endif
}
#endif
