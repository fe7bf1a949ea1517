#pragma once
// Colours the graphic on the same object from EndColor at the bottom or left to StartColor at the top or right.
#include "engine/base/EnumNames.h"
#include "engine/ui/Graphic.h"

namespace engine {

class Gradient final : public Component, public MeshModifier {
public:
    enum class Type { Vertical, Horizontal };
    Type GradientType = Type::Vertical;
    float Offset = 0;  // moves the zone of EndColor up or to the right, as a share of the size
    Color StartColor = Color::White();
    Color EndColor = Color::Black();

    void ModifyMesh(Geometry2D& mesh) override;
    void OnEnable() override { OnFieldsChanged(); }
    void OnDisable() override { OnFieldsChanged(); }
    void OnFieldsChanged() override;
};
template <>
struct EnumNames<Gradient::Type> {
    static constexpr EnumName<Gradient::Type> names[] = {{"Vertical", Gradient::Type::Vertical},
                                                         {"Horizontal", Gradient::Type::Horizontal}};
};

}  // namespace engine
