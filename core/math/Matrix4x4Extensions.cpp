#include "core/math/Matrix4x4Extensions.h"

#include "core/math/VoskMath.h"

namespace Vosk::Math {

using engine::Matrix4;

static void KeepPlacing(Matrix4& m) {
    for (int c = 0; c < 4; ++c) m.At(3, c) = c == 3 ? 1.0f : 0.0f;
}

float Matrix4x4Extensions::GetDeterminant(const Matrix4& m) {
    // Laplace expansion: 2x2 determinants of the upper two rows, times those of the other columns in the lower two.
    auto pair = [&](int row, int a, int b) {
        return m.At(row, a) * m.At(row + 1, b) - m.At(row, b) * m.At(row + 1, a);
    };
    return pair(0, 0, 1) * pair(2, 2, 3) - pair(0, 0, 2) * pair(2, 1, 3) + pair(0, 0, 3) * pair(2, 1, 2) +
           pair(0, 1, 2) * pair(2, 0, 3) - pair(0, 1, 3) * pair(2, 0, 2) + pair(0, 2, 3) * pair(2, 0, 1);
}

Matrix4 Matrix4x4Extensions::GetFastInverse(const Matrix4& m) {
    if (std::abs(GetFastDeterminant(m)) < VoskMath::Epsilon) return {};
    Matrix4 placing = m;
    KeepPlacing(placing);
    return placing.Inverse();
}

Matrix4 Matrix4x4Extensions::FastMultiply(const Matrix4& self, const Matrix4& m0) {
    Matrix4 result = self * m0;
    KeepPlacing(result);
    return result;
}

}  // namespace Vosk::Math
