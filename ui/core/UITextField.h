#pragma once
// A text in the world, within a rectangle around its object's position. The parent button can be sized to the text.
#include "engine/ui/TextMesh.h"

class UITextField : public engine::TextMesh {
public:
    enum class ApplyTypes { APPLY_ON_CHANGE, ALWAYS_APPLY };

    int size = 8;                 // font size
    float scaling = 0.5f;         // factor on the font size
    bool scaleToFit = false;      // smaller where the rectangle is too small
    float width = 1, height = 1;  // metres
    engine::Vector2 pivot;        // the point at the object's position, from the lower left corner
    bool resizeButton = false;
    bool dynamic = false;  // updated when the text changes
    ApplyTypes ApplyParametersType = ApplyTypes::APPLY_ON_CHANGE;

    bool WordWrap() const { return Get<&engine::TextStyle::wrap>(); }
    void SetWordWrap(bool wrap) { Set<&engine::TextStyle::wrap>(wrap); }

    void ApplyParameters();  // call it after code has changed any of these fields
    void UpdateText();       // called by the UI manager once a frame
    void ChangeMaterial(std::shared_ptr<engine::Material> material);
    void FitToWidth(float lineWidth);  // wraps its lines
    void PlaceText();
    void ResizeButton() const;

    engine::Vector2 GetTextSize() const { return engine::Vector2(WorldBounds().Size()); }  // in the world
    engine::Rect GetTextBounds() const;  // its own size, around its middle in the world
    float GetCharacterSize() const;

    void OnCreate() override { ApplyParameters(); }
    void OnFieldsChanged() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    std::string shownText_;
};

template <>
struct engine::EnumNames<UITextField::ApplyTypes> {
    using A = UITextField::ApplyTypes;
    static constexpr EnumName<A> names[] = {{"APPLY_ON_CHANGE", A::APPLY_ON_CHANGE}, {"ALWAYS_APPLY", A::ALWAYS_APPLY}};
};
