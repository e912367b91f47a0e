#ifdef VERTEX
out vec3 Place;
out vec3 Facing;
out vec2 At;

void main()
{
    vec4 place = ToWorld * vec4(Position, 1);
    Place = place.xyz;
    Facing = mat3(NormalToWorld) * Normal;
    At = TextureCoordinate;
    gl_Position = ToScreen * place;
}
#endif

#ifdef FRAGMENT
in vec3 Place;
in vec3 Facing;
in vec2 At;

uniform vec4 Colour;
uniform vec4 Emission;
uniform sampler2D ColourMap;

vec3 filmic(vec3 light)
{
    return clamp(light * (2.51 * light + 0.03) / (light * (2.43 * light + 0.59) + 0.14), 0, 1);
}

void main()
{
    vec4 colour = Colour;
#ifdef HasColourMap
    colour *= texture(ColourMap, At);
#endif
#ifdef Cutout
    if (colour.a < 0.5)
        discard;
#endif
    vec3 facing = normalize(gl_FrontFacing ? Facing : -Facing);
    vec3 light = AmbientColour.rgb + SunColour.rgb * max(dot(facing, SunDirection.xyz), 0);
    Result = vec4(toScreen(filmic(toLinear(colour.rgb) * light + Emission.rgb)), colour.a);
}
#endif
