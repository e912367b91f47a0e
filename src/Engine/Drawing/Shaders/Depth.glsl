// Only depths, for the shadow map. ToWorld leads to the sun's view here.
#ifdef VERTEX
void main() { gl_Position = ToWorld * vec4(position(), 1); }
#endif

#ifdef FRAGMENT
void main() { }
#endif
