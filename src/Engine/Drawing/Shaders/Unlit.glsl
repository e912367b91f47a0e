#ifdef VERTEX
out vec2 At;

void main()
{
    At = TextureCoordinate;
    gl_Position = ToWorld * vec4(position(), 1);
#ifndef OnScreen
    gl_Position = ToScreen * gl_Position;
#endif
}
#endif

#ifdef FRAGMENT
in vec2 At;

uniform vec4 Colour;
uniform sampler2D ColourMap;

void main()
{
    Result = vec4(Colour.rgb * Colour.a, Colour.a);
#ifdef HasColourMap
    Result *= texture(ColourMap, At);
#endif
}
#endif
