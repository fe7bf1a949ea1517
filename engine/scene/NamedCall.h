#pragma once
// A method of some object, known by name. This is how content ties controls to what they do:
//     <Button onClick="ShopPage.Signal_OnBuyRelease; .PushPopup(OptionsPopup)"/>      ".Name": a method beside the
//     caller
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
    std::string argument;  // comes before what the caller gives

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
