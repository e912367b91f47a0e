// Softens the steps of slanted edges in a finished picture.
#ifdef VERTEX
out vec2 At;

void main()
{
    At = TextureCoordinate;
    gl_Position = vec4(Position.xy * 2, 0, 1);
}
#endif

#ifdef FRAGMENT
in vec2 At;

uniform sampler2D ColourMap;

float light(ivec2 off)
{
    return dot(texelFetch(ColourMap, ivec2(gl_FragCoord.xy) + off, 0).rgb, vec3(0.3, 0.6, 0.1));
}

void main()
{
    vec4 own = texelFetch(ColourMap, ivec2(gl_FragCoord.xy), 0);
    Result = own;
    float upper = light(ivec2(0, 1)), lower = light(ivec2(0, -1)), left = light(ivec2(-1, 0)), right = light(ivec2(1, 0));
    vec2 slope = vec2(right - left, upper - lower);
    if (max(abs(slope.x), abs(slope.y)) < 0.06)
        return;
    // Along the edge, where the step begins and ends.
    vec2 along = vec2(-slope.y, slope.x) / max(abs(slope.x), abs(slope.y));
    vec2 pixel = 1.0 / textureSize(ColourMap, 0);
    vec2 at = gl_FragCoord.xy * pixel;
    along *= pixel;
    vec4 near = texture(ColourMap, at + 0.5 * along) + texture(ColourMap, at - 0.5 * along);
    vec4 far = texture(ColourMap, at + 1.5 * along) + texture(ColourMap, at - 1.5 * along);
    Result = 0.25 * (near + far);
}
#endif
