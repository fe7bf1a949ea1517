// Puts a texture over what was there, opacity included.
#pragma queue Overlay
#pragma cull Off
#pragma depth Off
uniform sampler2D _MainTex;

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    Project(aPosition);
    vUv = aUv;
}
#else
void main() { Show(texture(_MainTex, vUv)); }
#endif
