// Put in front of every shader.
precision highp float;
precision highp int;
precision mediump sampler2D;
precision mediump samplerCube;
precision highp sampler2DShadow;

layout(std140) uniform View {
    mat4 uViewProjection;
    mat4 uShadow;          // from the world into the shadow map
    vec4 uEye;             // the camera's place; w: 0 for an orthographic camera, and then xyz is its direction
    vec4 uGaze;            // depth of a point = dot(uGaze.xyz, point) + uGaze.w
    vec4 uFogColor;
    vec4 uFogRange;        // x: 1 / (end - start), y: end
    vec4 uSky, uEquator, uGround;
    vec4 uSun;             // direction to the sun; w: how soft the edges of its shadows are, in the shadow map
    vec4 uSunColor;        // w: how dark its shadows are
    vec4 uPointPlace[4];   // w: 1 / (range * range)
    vec4 uPointColor[4];
    vec4 uTime;            // x: game time, y: real time
};
uniform mat4 uWorld;

#ifdef VERTEX
#define VARYING out
#else
#define VARYING in
#endif

#ifdef FOG
VARYING float vFog;
#endif
#ifdef MASKED
VARYING vec2 vMask;
uniform mat4 uMaskFromWorld;
#endif
#ifdef SHADOWS
VARYING vec3 vShadow;
#endif

float Brightness(vec3 color) { return dot(color, vec3(0.3, 0.59, 0.11)); }

vec3 ToEye(vec3 position) { return normalize(uEye.w > 0.0 ? uEye.xyz - position : -uEye.xyz); }

vec3 AmbientLight(vec3 normal) {
    return mix(uEquator.rgb, normal.y > 0.0 ? uSky.rgb : uGround.rgb, abs(normal.y));
}

vec3 SunLight(vec3 normal) { return uSunColor.rgb * max(dot(normal, uSun.xyz), 0.0); }

// Strong light doesn't turn colours white, and weak light leaves them visible.
vec3 Exposed(vec3 light) { return light * 1.3 / (light + 0.55); }

vec3 PointLight(vec3 position, vec3 normal) {
    vec3 sum = vec3(0.0);
    for (int i = 0; i < 4; ++i) {
        if (uPointPlace[i].w <= 0.0) break;
        vec3 way = uPointPlace[i].xyz - position;
        float near = max(1.0 - dot(way, way) * uPointPlace[i].w, 0.0);
        sum += uPointColor[i].rgb * (near * near * max(dot(normal, normalize(way)), 0.0));
    }
    return sum;
}

#ifdef VERTEX

in vec3 aPosition;
in vec3 aNormal;
in vec2 aUv;
in vec4 aColor;

#ifdef SKINNED
in vec4 aBones;
in vec4 aWeights;
layout(std140) uniform Bones { vec4 uBones[192]; };  // three rows each
vec4 BoneRow(int row) {
    return uBones[int(aBones.x) * 3 + row] * aWeights.x + uBones[int(aBones.y) * 3 + row] * aWeights.y +
           uBones[int(aBones.z) * 3 + row] * aWeights.z + uBones[int(aBones.w) * 3 + row] * aWeights.w;
}
void Place(out vec3 position, out vec3 normal) {
    vec4 x = BoneRow(0), y = BoneRow(1), z = BoneRow(2), p = vec4(aPosition, 1.0);
    position = vec3(dot(x, p), dot(y, p), dot(z, p));
    normal = normalize(vec3(dot(x.xyz, aNormal), dot(y.xyz, aNormal), dot(z.xyz, aNormal)));
}
#else
void Place(out vec3 position, out vec3 normal) {
    position = (uWorld * vec4(aPosition, 1.0)).xyz;
    // Each column divided by its squared length: this is also right for stretched objects.
    vec3 x = uWorld[0].xyz, y = uWorld[1].xyz, z = uWorld[2].xyz;
    normal = normalize(x * (aNormal.x / max(dot(x, x), 1e-12)) + y * (aNormal.y / max(dot(y, y), 1e-12)) +
                       z * (aNormal.z / max(dot(z, z), 1e-12)));
}
#endif

// Sets the vertex's place on the screen, its fog, its mask and its shadow.
void Project(vec3 position) {
    gl_Position = uViewProjection * vec4(position, 1.0);
#ifdef FOG
    vFog = (uFogRange.y - dot(uGaze.xyz, position) - uGaze.w) * uFogRange.x;
#endif
#ifdef MASKED
    vMask = (uMaskFromWorld * vec4(position, 1.0)).xy;
#endif
#ifdef SHADOWS
    vShadow = (uShadow * vec4(position, 1.0)).xyz;
#endif
}

#else

out vec4 oColor;

#ifdef MASKED
uniform sampler2D uMask;
uniform vec4 uMaskUv, uMaskBorder, uMaskBorderUv;
// The texture coordinate along one side of a picture whose middle is stretched, while its borders keep their size.
float Sliced(float t, float low, float high, float lowUv, float highUv) {
    return t < low ? t / max(low, 1e-5) * lowUv
         : t > 1.0 - high ? 1.0 - (1.0 - t) / max(high, 1e-5) * highUv
         : mix(lowUv, 1.0 - highUv, (t - low) / max(1.0 - low - high, 1e-5));
}
float MaskAlpha() {
    vec2 inside = step(vec2(0.0), vMask) * step(vMask, vec2(1.0));
    vec2 place = vec2(Sliced(vMask.x, uMaskBorder.x, uMaskBorder.z, uMaskBorderUv.x, uMaskBorderUv.z),
                      Sliced(vMask.y, uMaskBorder.y, uMaskBorder.w, uMaskBorderUv.y, uMaskBorderUv.w));
    return texture(uMask, mix(uMaskUv.xy, uMaskUv.zw, place)).a * inside.x * inside.y;
}
#endif

// How much of the sun reaches the point, 0 to 1.
#ifdef SHADOWS
uniform sampler2DShadow uShadowMap;
float Tap(float x, float y) { return textureLod(uShadowMap, vShadow + vec3(x, y, 0.0) * uSun.w, 0.0); }
float Sunlit() {
    vec2 edge = abs(vShadow.xy - 0.5);
    if (max(edge.x, edge.y) > 0.5) return 1.0;
    float light = Tap(0.0, 0.0);
    if (uSun.w > 0.0) light = (Tap(1.0, 1.0) + Tap(1.0, -1.0) + Tap(-1.0, 1.0) + Tap(-1.0, -1.0)) * 0.25;
    return 1.0 - uSunColor.w * (1.0 - light);
}
#else
#define Sunlit() 1.0
#endif

// The colour of this pixel, already multiplied by its opacity.
void Show(vec4 color) {
#ifdef FOG
    color.rgb = mix(uFogColor.rgb * color.a, color.rgb, clamp(vFog, 0.0, 1.0));
#endif
#ifdef MASKED
    color *= MaskAlpha();
#endif
    oColor = color;
}

#endif
