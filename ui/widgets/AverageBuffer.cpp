#include "ui/widgets/AverageBuffer.h"

#include <algorithm>

#include "engine/base/Math.h"

AverageBuffer& AverageBuffer::Init(int length, bool keepSignOrReset) {
    samples_.assign(static_cast<size_t>(std::max(length, 1)), {});
    keepSignOrReset_ = keepSignOrReset;
    Reset();
    return *this;
}

void AverageBuffer::Add(float data, float weight) {
    if (keepSignOrReset_ && count_ > 0 && (data < 0) != (GetLastData() < 0)) Reset();
    samples_[next_] = {data, weight};
    next_ = (next_ + 1) % samples_.size();
    count_ = std::min(count_ + 1, samples_.size());
}

float AverageBuffer::GetLastData() const {
    return count_ > 0 ? samples_[(next_ + samples_.size() - 1) % samples_.size()].data : 0;
}

float AverageBuffer::GetAverage(float min, float max) const {
    float sum = 0, weights = 0;
    for (size_t i = 0; i < count_; ++i) {
        sum += samples_[i].data * samples_[i].weight;
        weights += samples_[i].weight;
    }
    if (count_ > 0 && weights <= 0) return std::numeric_limits<float>::quiet_NaN();
    return engine::Clamp(count_ > 0 ? sum / weights : 0, min, max);
}
