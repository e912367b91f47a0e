// Softens the steps of slanted edges in a finished picture.
#ifdef VERTEX
void main() { gl_Position = vec4(Position.xy * 2, 0, 1); }
#endif

#ifdef FRAGMENT
uniform sampler2D ColourMap;

float light(ivec2 off)
{
    return dot(texelFetch(ColourMap, ivec2(gl_FragCoord.xy) + off, 0).rgb, vec3(0.3, 0.6, 0.1));
}

void main()
{
    Result = texelFetch(ColourMap, ivec2(gl_FragCoord.xy), 0);
#ifdef Marked
    // A text on a panel is smooth already, and would only blur.
    if (Result.a < 0.5)
        return;
#endif
    float upper = light(ivec2(0, 1)), lower = light(ivec2(0, -1));
    float left = light(ivec2(-1, 0)), right = light(ivec2(1, 0));
    vec2 slope = vec2(right - left, upper - lower);
    float steepness = max(abs(slope.x), abs(slope.y));
    if (steepness < 0.08)
        return;
    // Mixes with what lies along the edge, where the step begins and ends.
    vec2 along = vec2(-slope.y, slope.x) / steepness / textureSize(ColourMap, 0);
    vec2 at = gl_FragCoord.xy / textureSize(ColourMap, 0);
    vec4 near = texture(ColourMap, at + 0.5 * along) + texture(ColourMap, at - 0.5 * along);
    vec4 far = texture(ColourMap, at + 1.5 * along) + texture(ColourMap, at - 1.5 * along);
    Result = 0.25 * (near + far);
}
#endif
