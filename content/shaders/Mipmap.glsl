// Draws a texture at half its size over the whole target. Needs neither a camera nor a mesh.
uniform sampler2D _MainTex;

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    vUv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(vUv * 2.0 - 1.0, 0.0, 1.0);
}
#else
void main() { oColor = texture(_MainTex, vUv); }
#endif
