#pragma once
// Scenes, templates and values from the XML files of the content folder.
//
//     <object name="Ball" tag="Ball" layer="Ball" position="0 0.11 0" rotation="0 180 0" scale="1 1 1" active="false">
//         <BallPhysics radius="0.11" trail="Trail"/>          any other element is a component, attributes are fields
//         <object name="Trail"> … </object>
//         <object template="ui/Button" name="PlayButton">     a copy of content/templates/ui/Button.xml, and over it
//             <object name="Label"><Text key="play"/></object>    what differs: same names and types are met again,
//                                                                 types that derive from them as well
//         </object>
//         <include file="screens/OptionsPopup"/>              the object of content/screens/OptionsPopup.xml
//     </object>
//
// Attributes of an object that it doesn't know belong to its rectangle. A field that is a list is either a text with
// parts between ';' or an element with one child for each part. References are paths as in SceneObject::FindNear;
// "@ui/Coin" is the template itself. "$gold" stands for the value `gold` of content/values.xml.
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class SceneObject;
struct XmlElement;

class Content {
public:
    static void SetFolder(std::string_view folder);  // where content lies; the build's own by default
    static const std::string& Folder();
    static void AddFolder(std::string_view folder);  // of a package: for scenes and templates that are not built in
    // The file content/PATH.xml or, when there is none, the one of that name that the build made.
    static std::string FileOf(std::string_view path);

    // The template's own object, never active: clone it. nullptr, and a line in the log, if there is none.
    static SceneObject* Template(std::string_view name);
    // The same for one that comes as a text, such as from a download. A name keeps its first text.
    static SceneObject* Template(std::string_view name, const std::string& xml);
    static std::string Expand(std::string_view text);  // "$gold" into its value, anything else as it is

    // For systems with files of their own: reads content/PATH.xml, and reports what is wrong with one. Both answer
    // false then.
    static bool Read(std::string_view path, XmlElement& root);
    static bool Report(std::string_view file, int line, std::string_view problem);
    // What was wrong in files read since the last call, each with file and line.
    static std::vector<std::string> TakeProblems();
};

}  // namespace engine
