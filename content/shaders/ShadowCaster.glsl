// Draws only the depth of things, seen from the sun.
#pragma cull Off
#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    // A little further away, and more so where the light only grazes: otherwise surfaces would shade themselves.
    gl_Position.z += 0.002 + 0.003 / max(abs(dot(normal, uSun.xyz)), 0.15);
}
#else
void main() {}
#endif
