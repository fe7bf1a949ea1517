#include "core/lighting/Convolution.h"

namespace Vosk::IBL {

using engine::Vector3;

static constexpr float Vector3::*kChannels[] = {&Vector3::x, &Vector3::y, &Vector3::z};

void Convolution::GetSHCoeffs(const Harmonics& sh, ShaderHarmonics& coeffs) {
    for (int i = 0; i < 3; ++i) {
        auto l = [&](int index) { return sh[index].*kChannels[i]; };
        coeffs[i] = {l(3) * 0.325735f, l(1) * 0.325735f, l(2) * 0.325735f, l(0) * 0.2820948f - l(6) * 0.0788479f};
        coeffs[3 + i] = {l(4) * 0.2731371f, l(5) * 0.2731371f, l(6) * 0.2365437f, l(7) * 0.2731371f};
    }
    const Vector3 last = sh[8] * 0.1365686f;
    coeffs[6] = {last.x, last.y, last.z, 1};
}

// Band 1 is a vector. Band 2 is a quadratic form, whose matrix is read anew along the axes that the turn brings onto x,
// y and z.
void Convolution::RotateSH(Harmonics& sh, const Vector3& euler) {
    constexpr float kMixed = 1.092548f / 2, kZZ = 0.315392f, kXXYY = 0.546274f;
    const engine::Quaternion turn = engine::Quaternion::Euler(euler), back = turn.Inverse();
    const Vector3 x = back * Vector3::Right(), y = back * Vector3::Up(), z = back * Vector3::Forward();
    for (float Vector3::*channel : kChannels) {
        auto l = [&](int index) -> float& { return sh[index].*channel; };
        const Vector3 linear = turn * Vector3{l(3), l(1), l(2)};
        const Vector3 rowX{kXXYY * l(8) - kZZ * l(6), kMixed * l(4), kMixed * l(7)};
        const Vector3 rowY{kMixed * l(4), -kXXYY * l(8) - kZZ * l(6), kMixed * l(5)};
        const Vector3 rowZ{kMixed * l(7), kMixed * l(5), 2 * kZZ * l(6)};
        auto form = [&](const Vector3& a, const Vector3& b) {
            return Dot(a, {Dot(rowX, b), Dot(rowY, b), Dot(rowZ, b)});
        };
        l(1) = linear.y;
        l(2) = linear.z;
        l(3) = linear.x;
        l(4) = form(x, y) / kMixed;
        l(5) = form(y, z) / kMixed;
        l(6) = form(z, z) / (2 * kZZ);
        l(7) = form(x, z) / kMixed;
        l(8) = (form(x, x) - form(y, y)) / (2 * kXXYY);
    }
}

}  // namespace Vosk::IBL
