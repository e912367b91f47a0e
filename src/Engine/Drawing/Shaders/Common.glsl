layout(std140) uniform Frame
{
    mat4 ToScreen;
    vec4 Eye; // w: seconds
    vec4 SunDirection;
    vec4 SunColour;
    vec4 AmbientColour;
    mat4 ToShadow;
    mat4 ToOcclusion;
};

#ifdef VERTEX
layout(location = 0) in vec3 Position;
layout(location = 1) in vec3 Normal;
layout(location = 2) in vec2 TextureCoordinate;

uniform mat4 ToWorld;
uniform mat4 NormalToWorld;
#endif

#ifdef FRAGMENT
out vec4 Result; // Colours multiplied by alpha, as in all textures.

// Good enough for the eye, and much cheaper than the exact curve where the processor draws.
vec3 toLinear(vec3 colour) { return colour * (colour * (colour * 0.305306011 + 0.682171111) + 0.012522878); }
vec3 toScreen(vec3 light) { return sqrt(light); }
#endif
