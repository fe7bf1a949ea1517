// What casts a shadow on the ground, as the sun sees it: black at the feet, and paler further up.
#pragma fog Off
VARYING float vPale;

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vPale = clamp(position.y * 0.1, 0.0, 0.25);
}
#else
void main() { oColor = vec4(vec3(vPale), 1.0); }
#endif
