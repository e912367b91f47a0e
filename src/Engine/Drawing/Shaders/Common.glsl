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

#ifdef PosedByShader
layout(location = 3) in vec4 BoneNumbers;
layout(location = 4) in vec4 BoneWeights;

layout(std140) uniform Pose
{
    mat4 Bones[64];
    vec4 Shapes[48]; // x: row in ShapeOffsets, y: weight
    vec4 ShapeCount;
};

uniform sampler2D ShapeOffsets;

mat4 carry()
{
    return Bones[int(BoneNumbers.x)] * BoneWeights.x + Bones[int(BoneNumbers.y)] * BoneWeights.y
        + Bones[int(BoneNumbers.z)] * BoneWeights.z + Bones[int(BoneNumbers.w)] * BoneWeights.w;
}

vec3 position()
{
    vec3 shaped = Position;
    for (int i = 0; i < int(ShapeCount.x); i++)
        shaped += texelFetch(ShapeOffsets, ivec2(gl_VertexID, int(Shapes[i].x)), 0).xyz * Shapes[i].y;
    return (carry() * vec4(shaped, 1)).xyz;
}

vec3 normal() { return mat3(carry()) * Normal; }
#else
vec3 position() { return Position; }
vec3 normal() { return Normal; }
#endif
#endif

#ifdef FRAGMENT
out vec4 Result; // Colours multiplied by alpha, as in all textures.

// Good enough for the eye, and much cheaper than the exact curve where the processor draws.
vec3 toLinear(vec3 colour) { return colour * (colour * (colour * 0.305306011 + 0.682171111) + 0.012522878); }
vec3 toScreen(vec3 light) { return sqrt(light); }
#endif
