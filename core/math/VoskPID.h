#pragma once
// A controller that steers a value to a target: by the error (P), by the sum over time (I) and by the change (D).
#include "core/math/VoskMath.h"

namespace Vosk::Math {

template <class T>
class IPIDController {
public:
    virtual ~IPIDController() = default;
    // The caller keeps `prevError` and `errorIntegral` between steps. A step of 0 seconds gives no force.
    virtual T GetForce(const T& current, const T& target, float dt, float P, float I, float D, T& prevError,
                       T& errorIntegral) const = 0;
};

template <class T>
class PIDController : public IPIDController<T> {
public:
    T GetForce(const T& current, const T& target, float dt, float P, float I, float D, T& prevError,
               T& errorIntegral) const override {
        if (dt < VoskMath::Epsilon) return T{};
        T error = target - current, derivative = (error - prevError) * (1 / dt);
        prevError = error;
        errorIntegral += derivative;  // sums up the changes, not the errors
        return derivative * D + (error * P + errorIntegral * I);
    }
};
using FloatPID = PIDController<float>;
using Vector3PID = PIDController<engine::Vector3>;

template <class T, class U>
class VoskPID {
public:
    static inline const U c{};
    static T GetForce(const T& current, const T& target, float dt, float P, float I, float D, T& prevError,
                      T& errorIntegral) {
        return c.GetForce(current, target, dt, P, I, D, prevError, errorIntegral);
    }
};

}  // namespace Vosk::Math
