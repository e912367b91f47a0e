uniform sampler3D Occlusion;
uniform sampler2DShadow Shadows;

// Less light comes from around where something is nearer to a place off the surface than the surface itself.
float openness(vec3 place, vec3 facing)
{
    const float Off = 0.22;
    float nearest = 0.35 * texture(Occlusion, (ToOcclusion * vec4(place + Off * facing, 1)).xyz).r;
    return min(0.5 + 0.5 * nearest / Off, 1);
}

#ifdef VERTEX
out vec3 Place;
out vec3 Facing;
out vec2 At;
#ifdef Posed
out float Open;
out float Sunlit;

// PERF: people's vertices are dense enough. Between them, a shadow's edge becomes soft by itself.
float sunlight(vec3 at)
{
    const float Far = 0.0024, Near = 0.0008;
    return 0.5 * (textureLod(Shadows, at + vec3(Near, Far, 0), 0) + textureLod(Shadows, at - vec3(Near, Far, 0), 0));
}
#else
out vec3 Shaded;
#endif

void main()
{
    vec4 place = ToWorld * vec4(position(), 1);
    Place = place.xyz;
    Facing = mat3(NormalToWorld) * normal();
    At = TextureCoordinate;
    // Off the surface by more than a texel, so that it does not shade itself.
    vec3 shaded = (ToShadow * vec4(Place + 0.018 * normalize(Facing), 1)).xyz - vec3(0, 0, 0.002);
#ifdef Posed
    Sunlit = sunlight(shaded);
    // People also take light from themselves.
    Open = 0.95 * openness(Place, normalize(Facing)) * (0.25 + 0.75 * length(Facing));
#else
    Shaded = shaded;
#endif
    gl_Position = ToScreen * place;
}
#endif

#ifdef FRAGMENT
in vec3 Place;
in vec3 Facing;
in vec2 At;
#ifdef Posed
in float Open;
in float Sunlit;
#else
in vec3 Shaded;
#endif

uniform vec4 Colour;
uniform vec4 Emission;
uniform float Gloss;
uniform sampler2D ColourMap;
uniform sampler2D EmissionMap;
#ifdef Revealing
uniform float Intensity;
uniform float AlphaControl;
#endif

// Bright colours fade towards white, as on film, and nothing is ever cut off.
vec3 filmic(vec3 light)
{
    const vec3 Weights = vec3(0.3, 0.55, 0.15);
    light = mix(light, vec3(dot(light, Weights)), 0.273);
    light = 3.93 * light * light / (light * (3.83 * light + 0.761) + 0.137);
    return clamp(light + 0.226 * (light - dot(light, Weights)), 0, 1);
}

#ifndef Posed
// The part of the sun that arrives: looks at the map, turned against its rows, make a soft edge.
float sunlight()
{
    const float Far = 0.0014, Near = 0.0005;
    return 0.25 * (texture(Shadows, Shaded + vec3(Far, Near, 0)) + texture(Shadows, Shaded + vec3(-Near, Far, 0))
        + texture(Shadows, Shaded + vec3(-Far, -Near, 0)) + texture(Shadows, Shaded + vec3(Near, -Far, 0)));
}
#endif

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
#ifdef Revealing
    // Falls apart into grains that glow before they go; or, where it stays, glows as a whole.
    float grain = fract(sin(dot(floor(At * 250), vec2(12.9898, 78.233))) * 43758.5453);
    if (AlphaControl > 0.5 && grain < Intensity)
        discard;
    float glowing = AlphaControl > 0.5 ? smoothstep(0.25, 0, grain - Intensity) * min(8 * Intensity, 1) : Intensity;
#endif
    vec3 facing = normalize(gl_FrontFacing ? Facing : -Facing);
#ifdef Posed
    float open = Open, sunlit = Sunlit;
#else
    float open = openness(Place, facing), sunlit = sunlight();
#endif
    vec3 around = AmbientColour.rgb * (1 + 0.55 * facing.y) * open; // More from above.
    // Corners take a little of the sun too, or they would look yellow.
    vec3 light = around + SunColour.rgb * max(dot(facing, SunDirection.xyz), 0) * sunlit * (0.5 + 0.5 * open);
    // Even black mirrors a little of the room.
    vec3 seen = toLinear(colour.rgb) * light + 0.045 * around;
    vec3 glow = Emission.rgb;
#ifdef HasEmissionMap
    glow *= texture(EmissionMap, At).rgb;
#endif
    seen += toLinear(glow);
#ifdef Glossy
    vec3 between = normalize(SunDirection.xyz + normalize(Eye.xyz - Place));
    seen += 0.005 * Gloss * SunColour.rgb * pow(max(dot(facing, between), 0), Gloss);
#endif
#ifdef Hair
    // Single hairs mirror the light from above wherever they lie across it: in a band around the head.
    vec3 down = normalize(facing * facing.y - vec3(0, 1, 0));
    float across = dot(down, normalize(normalize(Eye.xyz - Place) + vec3(0, 1.1, 0)));
    float band = pow(max(1 - across * across, 0), 14);
    seen += band * around * 0.45 * colour.rgb * max(1 - 1.5 * colour.g, 0);
#endif
#ifdef Revealing
    seen = mix(seen, vec3(1.6, 1.25, 0.8), 0.8 * glowing);
#endif
    seen = toScreen(filmic(seen));
    Result = vec4(seen * colour.a, colour.a);
}
#endif
