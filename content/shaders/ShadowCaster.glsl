// Only how far things are from the sun.
#pragma cull Off
#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    // A little further away, more so where light only grazes, or surfaces would shade themselves.
    gl_Position.z += 0.002 + 0.003 / max(abs(dot(normal, uSun.xyz)), 0.15);
}
#else
void main() {}
#endif
