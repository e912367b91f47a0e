#ifdef VERTEX
out vec3 Place;
out vec3 Facing;
out vec2 At;
out vec3 Shaded;

void main()
{
    vec4 place = ToWorld * vec4(Position, 1);
    Place = place.xyz;
    Facing = mat3(NormalToWorld) * Normal;
    At = TextureCoordinate;
    // Off the surface by more than a texel, so that it does not shade itself.
    Shaded = (ToShadow * vec4(Place + 0.012 * normalize(Facing), 1)).xyz;
    gl_Position = ToScreen * place;
}
#endif

#ifdef FRAGMENT
in vec3 Place;
in vec3 Facing;
in vec2 At;
in vec3 Shaded;

uniform vec4 Colour;
uniform vec4 Emission;
uniform sampler2D ColourMap;
uniform sampler2DShadow Shadows;
uniform sampler3D Occlusion;

// Bright colours fade towards white, as on film, and nothing is ever cut off.
vec3 filmic(vec3 light)
{
    const vec3 Weights = vec3(0.3, 0.55, 0.15);
    light = mix(light, vec3(dot(light, Weights)), 0.273);
    light = 3.93 * light * light / (light * (3.83 * light + 0.761) + 0.137);
    return clamp(light + 0.226 * (light - dot(light, Weights)), 0, 1);
}

float sunlight()
{
    const float Spread = 0.0012;
    vec3 at = Shaded - vec3(0, 0, 0.002);
    return 0.25 * (texture(Shadows, at + vec3(Spread, 0.4 * Spread, 0)) + texture(Shadows, at + vec3(-0.4 * Spread, Spread, 0))
        + texture(Shadows, at - vec3(Spread, 0.4 * Spread, 0)) + texture(Shadows, at - vec3(-0.4 * Spread, Spread, 0)));
}

// Where something is nearer to a place off the surface than the surface itself, less light comes from around.
float openness(vec3 facing)
{
    float near = texture(Occlusion, (ToOcclusion * vec4(Place + 0.12 * facing, 1)).xyz).r * 0.35 / 0.12;
    float far = texture(Occlusion, (ToOcclusion * vec4(Place + 0.3 * facing, 1)).xyz).r * 0.35 / 0.3;
    return 0.4 + 0.3 * min(near, 1) + 0.3 * min(far, 1);
}

void main()
{
    vec4 colour = Colour;
#ifdef HasColourMap
    vec4 picture = texture(ColourMap, At);
    colour *= vec4(picture.rgb / max(picture.a, 0.004), picture.a);
#endif
#ifdef Cutout
    if (colour.a < 0.5)
        discard;
    colour.a = 1;
#endif
    vec3 facing = normalize(gl_FrontFacing ? Facing : -Facing);
    vec3 around = AmbientColour.rgb * (1 + 0.38 * facing.y) * openness(facing); // More from above.
    vec3 light = around + SunColour.rgb * max(dot(facing, SunDirection.xyz), 0) * sunlight();
    vec3 seen = toScreen(filmic(toLinear(colour.rgb) * light + toLinear(Emission.rgb)));
    Result = vec4(seen * colour.a, colour.a);
}
#endif
