#pragma once
// Scenes, templates and values from the XML files of the content folder.
//
//     <object name="Ball" tag="Ball" layer="Ball" position="0 0.11 0" rotation="0 180 0" scale="1 1 1" active="false">
//         <BallPhysics radius="0.11" trail="Trail"/>          any other element is a component, attributes are fields
//         <object name="Trail"> … </object>
//         <object template="ui/Button" name="PlayButton">     a copy of content/templates/ui/Button.xml, with changes:
//             <object name="Label"><Text key="play"/></object>    an existing child of that name, or component of that
//                                                                 type or a derived one, is changed, else added
//         </object>
//         <include file="screens/OptionsPopup"/>              the object of content/screens/OptionsPopup.xml
//     </object>
//
// Any other attribute of an object belongs to its RectTransform. A field that is a list is either a text with ';'
// between the items, or an element with one child for each item. References are paths as in SceneObject::FindNear;
// "@ui/Coin" is the template itself. "$gold" stands for the value `gold` of content/values.xml.
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class SceneObject;
struct XmlElement;

class Content {
public:
    static void SetFolder(std::string_view folder);  // replaces Installation::AuthoredContent(); for tests
    static const std::string& Folder();
    static void AddFolder(std::string_view folder);  // of a package, for files that the game doesn't have
    // The path of content/PATH.xml or, if there is none, of the file of that name that the build made.
    static std::string FileOf(std::string_view path);

    // The template's own object, never active: clone it. nullptr, and a line in the log, if there is none.
    static SceneObject* Template(std::string_view name);
    // The same, from a text, such as a downloaded one. Once a name is known, later texts for it are ignored.
    static SceneObject* Template(std::string_view name, const std::string& xml);
    static std::string Expand(std::string_view text);  // "$gold" into its value, anything else as it is

    // For systems with files of their own. Read() parses content/PATH.xml; if it can't, it reports that and returns
    // false. Report() logs a problem in a file, and always returns false.
    static bool Read(std::string_view path, XmlElement& root);
    static bool Report(std::string_view file, int line, std::string_view problem);
    // What was wrong in files read since the last call, each with file and line.
    static std::vector<std::string> TakeProblems();
};

}  // namespace engine
