// Shows what another camera saw in this place of the screen.
#ifdef VERTEX
out vec4 Seen;

void main()
{
    Seen = ToScreen * (ToWorld * vec4(position(), 1));
    gl_Position = Seen;
}
#endif

#ifdef FRAGMENT
in vec4 Seen;

uniform vec4 Colour;
uniform float Upright; // 0 where this picture is drawn into a texture, on its head.
uniform sampler2D _ReflectionTex;

void main()
{
    Result = vec4(Colour.rgb, 1);
#ifdef Has_ReflectionTex
    vec2 at = 0.5 + 0.5 * Seen.xy / Seen.w;
    Result.rgb *= texture(_ReflectionTex, vec2(at.x, mix(at.y, 1 - at.y, Upright))).rgb;
#endif
}
#endif
