#pragma once
// For matrices that place an object: their axes, position and rotation, and faster operations.
#include "engine/base/Math.h"

namespace Vosk::Math {

class Matrix4x4Extensions {
    using Matrix4 = engine::Matrix4;
    using Vector3 = engine::Vector3;
    static Vector3 Column(const Matrix4& m, int c) { return {m.At(0, c), m.At(1, c), m.At(2, c)}; }

public:
    static Vector3 GetXAxis(const Matrix4& m) { return Column(m, 0); }
    static Vector3 GetYAxis(const Matrix4& m) { return Column(m, 1); }
    static Vector3 GetZAxis(const Matrix4& m) { return Column(m, 2); }
    static Vector3 GetPosition(const Matrix4& m) { return Column(m, 3); }
    static engine::Quaternion GetRotation(const Matrix4& m) {
        return engine::Quaternion::LookRotation(GetZAxis(m), GetYAxis(m));
    }
    static float GetDeterminant(const Matrix4& m);
    static float GetFastDeterminant(const Matrix4& m) {  // of the upper left 3x3 part
        return Dot(Column(m, 0), Cross(Column(m, 1), Column(m, 2)));
    }
    static Matrix4 GetFastInverse(const Matrix4& m);  // the identity if it can't be inverted
    static Matrix4 FastMultiply(const Matrix4& self, const Matrix4& m0);
};

}  // namespace Vosk::Math
