#include "tools/sounds/Value.h"

#include <algorithm>

namespace sounds {

Wave Signal::Render(size_t size) const {
    const size_t own = length == kEndless ? size : std::min(size, ToSamples(length));
    Wave wave = render(own);
    wave.Resize(size);
    return wave;
}

SignalPtr MakeSignal(double length, std::function<Wave(size_t)> render) {
    return std::make_shared<const Signal>(Signal{length, std::move(render)});
}

SignalPtr Value::ToSignal() const {
    if (const SignalPtr* signal = std::get_if<SignalPtr>(this)) return *signal;
    const double* number = AsNumber();
    if (!number) return nullptr;
    return MakeSignal(kEndless, [level = static_cast<float>(*number)](size_t size) {
        Wave wave;
        wave.left.assign(size, level);
        return wave;
    });
}

Control::Control(const Value& value, size_t size) {
    if (const double* number = value.AsNumber()) {
        samples_.push_back(static_cast<float>(*number));
    } else {
        samples_ = value.ToSignal()->Render(std::max<size_t>(size, 1)).left;
        stride_ = 1;
    }
    data_ = samples_.data();
}

}  // namespace sounds
