// Darkens the ground by the picture of a shadow, which is white or transparent where no shadow falls. Things that are
// close to the ground also darken it softly below them. Under floodlights, upright things have two more shadows: the
// same picture, turned about their foot.
#pragma queue 2460
#pragma blend Multiply
#pragma cull Off
#pragma depth Test
#pragma fog Off
uniform sampler2D _MainTex;
uniform vec4 _Foot;    // = 0.5 0.5 1 0          xy: foot in the picture; z: the picture's length / width on the ground
uniform vec4 _Shadow;  // = 0.42 0.55 0.67 1
uniform float _Night;
uniform vec4 _Contact1;  // a place in the world, and the radius of the shade below it
uniform vec4 _Contact2;
uniform vec4 _Contact3;
uniform vec4 _Contact4;

VARYING vec2 vUv;
VARYING vec4 vContactX, vContactZ;  // offset from each contact, in its radii
flat VARYING vec4 vContactDark;
flat VARYING float vOthers;  // how dark the two other shadows are

#ifdef VERTEX
void main() {
    vec3 position, normal;
    Place(position, normal);
    Project(position);
    vUv = aUv;
    // The higher a thing is, the larger and the fainter is its shade.
    mat4 contacts = transpose(mat4(_Contact1, _Contact2, _Contact3, _Contact4));
    vec4 height = max(contacts[1] - 0.13, 0.0), radius = max(contacts[3] + height * 0.2, 0.01);
    vContactX = (position.x - contacts[0]) / radius;
    vContactZ = (position.z - contacts[2]) / radius;
    vContactDark = contacts[3] / max(contacts[3] + height * height * 0.7, 0.01);
    float leaning = distance(_Contact1.xz, _Contact2.xz) * sign(_Contact2.w);
    vOthers = _Night * 0.4 * (1.0 - smoothstep(0.3, 0.55, leaning));
}
#else
float Dark(vec2 uv) {
    vec4 picture = textureLod(_MainTex, uv, 0.0);
    return picture.a - picture.r;
}

void main() {
    vec2 soft = vec2(0.45) / float(textureSize(_MainTex, 0).x);
    float dark = (Dark(vUv + soft) + Dark(vUv - soft)) * 0.5;
    if (_Night > 0.5) {
        vec2 stretch = vec2(1.0, _Foot.z), fromFoot = (vUv - _Foot.xy) * stretch;
        vec2 aside = vec2(-fromFoot.y, fromFoot.x) * 0.87, back = fromFoot * -0.5;
        float others = Dark(_Foot.xy + (back + aside) / stretch) + Dark(_Foot.xy + (back - aside) / stretch);
        dark = min(dark * (1.0 - 0.7 * vOthers) + others * vOthers, 1.0);
    }
    vec4 inside = max(1.0 - vContactX * vContactX - vContactZ * vContactZ, 0.0);
    float near = min(dot(inside * inside, vContactDark), 1.0) * (1.0 - 0.45 * dark);
    vec2 edge = 0.5 - abs(vUv - 0.5);
    float shown = clamp(min(edge.x, edge.y) * 12.0, 0.0, 1.0);
    const vec3 contactShade = vec3(0.47, 0.5, 0.62);
    oColor = vec4(mix(vec3(1.0), _Shadow.rgb, dark * shown) * mix(vec3(1.0), contactShade, near * shown), 1.0);
}
#endif
