// A dark outline around a model, like that of the drawings: the back of the model, drawn a little larger.
#pragma cull Front
#pragma fog Off
uniform vec4 _Color;   // = 0.11 0.1 0.32 1
uniform float _Width;  // = 0.016      metres

#ifdef VERTEX

void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position + normal * _Width);
}

#else

void main() { Show(_Color); }

#endif
