#pragma once
// An object and the name of a method to call on it. This is how content says what a control does:
//     <Button onClick="ShopPage.Signal_OnBuyRelease; .PushPopup(OptionsPopup)"/>
// ".PushPopup" is a method of the button's own object.
#include <string>
#include <vector>

#include "engine/scene/Ref.h"
#include "engine/scene/Value.h"

namespace engine {

class CloneMap;
class FieldSource;
class SceneObject;
template <class T>
struct FieldTraits;

struct NamedCall {
    Ref<SceneObject> object;
    std::string method;
    std::string argument;  // if not empty, replaces the caller's value

    void Invoke(const Value& value = {}) const;  // on every component of the object that has it; see SceneObject::Send
};

template <>
struct FieldTraits<NamedCall> {
    static bool Parse(const FieldSource& source, NamedCall& call);
    static std::string Text(const NamedCall& call);
    static void Redirect(NamedCall& call, const CloneMap& map);
};

bool ParseCalls(const FieldSource& source, std::vector<NamedCall>& calls);
std::string TextOfCalls(const std::vector<NamedCall>& calls);

}  // namespace engine
