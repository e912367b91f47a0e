#ifdef VERTEX
void main() { gl_Position = ToScreen * (ToWorld * vec4(position(), 1)); }
#endif

#ifdef FRAGMENT
void main() { Result = vec4(1, 0, 1, 1); }
#endif
