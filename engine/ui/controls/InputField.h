#pragma once
// A line of text that the player edits. A touch starts it, and selects the text, so that typing replaces it. Enter, a
// touch elsewhere or code ends it; the back key also restores the old text. Its keys are read late in the frame, so
// that other code that handles the back key still sees the field focused.
#include "engine/base/EnumNames.h"
#include "engine/scene/Event.h"
#include "engine/ui/controls/Selectable.h"
#include "engine/ui/Text.h"

namespace engine {

enum class InputKind { Any, Integer };
template <>
struct EnumNames<InputKind> {
    static constexpr EnumName<InputKind> names[] = {{"Any", InputKind::Any}, {"Integer", InputKind::Integer}};
};

class InputField : public Selectable, public ClickHandler {
public:
    Event<std::string> onValueChanged;  // by the player or by code
    Event<std::string> onEndEdit;

    Ref<Text> text;                // shows it
    Ref<SceneObject> placeholder;  // shown while it is empty
    InputKind kind = InputKind::Any;
    int limit = 0;  // maximum length in UTF-16 units; 0: no limit
    Color caretColor = Color::White();

    std::string GetText() const { return ToUtf8(value_); }
    void SetText(const std::string& text);  // the caret stays where it is, as far as it can

    static InputField* Focused();  // the one that the player writes into, or nullptr
    bool IsFocused() const { return Focused() == this; }
    void Activate();
    void ActivateSelected();  // as a touch does: typing replaces what is there
    void Deactivate();
    bool WasCanceled() const { return canceled_; }  // whether the last edit ended with the back key

    void OnPointerClick(PointerEvent& event) override;
    void OnFieldsChanged() override { Show(); }
    void OnEnable() override { Show(); }
    void OnLateFrame() override;
    void OnDisable() override;

private:
    bool TouchedElsewhere() const;
    void ReadKeys();
    void Type(const std::string& typed);
    void Erase(size_t from, size_t to);
    bool EraseSelected();  // false when nothing is selected
    void Take(std::u16string value);
    size_t Beside(size_t place, int step) const;  // one letter before (-1) or after (1) `place`
    bool RunsRight(size_t letter) const;
    float PlaceOnScreen(size_t place) const;  // x of the caret there, in the text's own space
    size_t SeenBeside(int side) const;        // the next place to the left or right of the caret
    void Show();
    void ShowCaret();

    std::u16string value_, before_;
    size_t caret_ = 0;
    bool isSelected_ = false;  // all of it
    Ref<Graphic> caretMark_;
    std::optional<float> home_;  // x of the text when it fits
    double caretSince_ = 0;      // real time of its last move: it blinks from there
    bool canceled_ = false;
};

}  // namespace engine
