// Only how far things are from the sun.
#pragma cull Off
#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    gl_Position.z += 0.004;
}
#else
void main() {}
#endif
