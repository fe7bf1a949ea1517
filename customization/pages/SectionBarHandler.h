#pragma once
// A bar of tabs, of which at most one is selected. They are found by their objects' names, or by index.
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

class SectionBarItem;

class SectionBarHandler : public engine::Component {
public:
    engine::Ref<SectionBarItem> currentSelectedItem;

    void Initialize();  // takes the active tabs below it
    int itemsCount() const { return static_cast<int>(sectionList_.size()); }

    SectionBarItem* GetSectionItemByName(std::string_view name) const;  // nullptr where there is none
    SectionBarItem* GetSectionItemByIndex(int index) const;
    void SetSelectedByName(std::string_view name) { Select(GetSectionItemByName(name)); }
    void SetSelectedByIndex(int index) { Select(GetSectionItemByIndex(index)); }
    void SetEnabledByName(std::string_view name, bool enabled) const;
    void SetEnabledByIndex(int index, bool enabled) const;

private:
    void Select(SectionBarItem* chosen);

    std::vector<engine::Ref<SectionBarItem>> sectionList_;
};
