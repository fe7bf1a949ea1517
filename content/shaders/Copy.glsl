// Replaces what was there by a texture, opacity included: the default of a blit. Others define EFFECT as for Sprite.
#pragma queue Overlay
#pragma cull Off
#pragma depth Off
#pragma fog Off
uniform sampler2D _MainTex;

VARYING vec2 vUv;

#ifdef VERTEX
void main() {
    Project(aPosition);
    vUv = aUv;
}
#else
void main() {
    vec4 color = texture(_MainTex, vUv);
#ifdef EFFECT
    color = Effect(color, vUv);
#endif
    Show(color);
}
#endif
