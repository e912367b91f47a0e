#ifdef VERTEX
uniform mat4 ToSun;

void main() { gl_Position = ToSun * (ToWorld * vec4(Position, 1)); }
#endif

#ifdef FRAGMENT
void main() { }
#endif
