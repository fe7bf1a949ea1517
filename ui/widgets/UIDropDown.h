#pragma once
// A label with the chosen entry and a list that opens below it. Entries are laid out as children of the content named
// "dropDownItem0", "dropDownItem1" and so on, or added by code. Choosing one leaves the list open: the scene binds what
// closes it.
#include <string>
#include <vector>

#include "core/Signal.h"
#include "engine/ui/RectTransform.h"

class RtlTextEx;
class UIDropDownItem;

class UIDropDown : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> content;  // the list
    engine::Ref<engine::RectTransform> bg;     // grows with it; may be none
    engine::Ref<RtlTextEx> tfLabel;
    engine::Ref<engine::SceneObject> itemPrefab;  // template of an entry; entries are stacked downwards
    bool autoFitContentSize = true;               // the list is as wide as the label
    Vosk::Core::Signal onActualItemIdxChanged = Vosk::Core::Signal::Create<int>();  // the player has chosen
    Vosk::Core::Signal onDropDownOpened = Vosk::Core::Signal::Create<bool>();       // true: opened, false: closed

    void AddItem(const std::string& text, const std::string& valueStr);
    void ClearItems();
    UIDropDownItem* GetItem(int idx);               // nullptr outside
    int GetItemIdxByText(const std::string& text);  // the first one; -1: none
    int GetValue() const { return value_; }
    void SetValue(int idx);
    bool IsOpen() const { return isOpen_; }
    void Close();

    void Signal_OnDropDownClick();
    void Signal_OnItemClick(int idx);

    void OnCreate() override { Initialize(); }
    void OnEnable() override { ShowList(false); }

private:
    void Initialize();
    void ShowList(bool shown);
    void FitContentSize();
    void UpdateSelected();

    std::vector<engine::Ref<UIDropDownItem>> items_;
    int value_ = 0;
    float itemHeight_ = -1;  // of the template; -1 before the first AddItem()
    bool initialized_ = false, isOpen_ = false;
};
