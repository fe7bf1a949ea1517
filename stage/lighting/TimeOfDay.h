#pragma once
// Day or night in the stadium. Shaders that want to know declare `uniform float _Night`, which is then 0 or 1.
#include "core/Manager.h"

class TimeOfDay : public Manager<TimeOfDay> {
public:
    void SetNight(bool night);
    bool IsNight() const { return night_; }

private:
    bool night_ = false;
};
