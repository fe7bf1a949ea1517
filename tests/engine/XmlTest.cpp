#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/Xml.h"

namespace engine {

TEST(Xml, ReadsElementsTextAndLines) {
    XmlElement root;
    std::string error;
    ASSERT_TRUE(ParseXml(R"(<?xml version="1.0"?>
<!DOCTYPE scene SYSTEM "file:///etc/hostname" [<!ENTITY name SYSTEM "file:///etc/hostname">]>
<scene name="a &lt; b">
  <!-- a note -->
  <text key="x">one<![CDATA[ < ]]>two &name;</text>
  <space> </space><object
     layer="3"/>
</scene>)",
                         root, &error))
        << error;
    EXPECT_EQ(*root.Attribute("name"), "a < b");
    EXPECT_EQ(root.text, "");
    ASSERT_EQ(root.children.size(), 3u);
    EXPECT_EQ(root.Child("text")->text, "one < two &name;");
    EXPECT_EQ(root.Child("space")->text, " ");
    EXPECT_EQ(root.Child("object")->line, 6);
    EXPECT_EQ(root.Child("none"), nullptr);
}

TEST(Xml, MalformedDocumentsAreErrorsWithTheirLine) {
    std::string deep;
    for (int i = 0; i < 1000000; ++i) deep += "<a>";
    for (int i = 0; i < 1000000; ++i) deep += "</a>";
    struct {
        std::string text, error;
    } cases[] = {{"<a>\n<b>\n</a>", "line 3: Start-end tags mismatch"},
                 {"", "line 1: No document element found"},
                 {"<a/>\n<b/>", "line 2: more than one root element"},
                 {"<a>\n<b x='1' x='2'/></a>", "line 2: attribute 'x' stands twice in <b>"},
                 {deep, "line 1: too many levels"}};
    for (const auto& [text, expected] : cases) {
        XmlElement root{"untouched"};
        std::string error;
        EXPECT_FALSE(ParseXml(text, root, &error));
        EXPECT_EQ(error, expected);
        EXPECT_EQ(root.name, "untouched");
    }
}

TEST(Xml, XPathGivesNumbers) {
    struct {
        const char* expression;
        double value;
    } cases[] = {{"(7 - 1) div 4 + 10 mod 3", 2.5}, {"number(2 * 3 > 5 and 1 != 2)", 1}, {"number(word != 1)", 0}};
    double value = 0;
    for (const auto& [expression, expected] : cases) {
        EXPECT_TRUE(EvaluateXPath(expression, value));
        EXPECT_EQ(value, expected) << expression;
    }
    EXPECT_TRUE(EvaluateXPath("number(word)", value));
    EXPECT_TRUE(std::isnan(value));
    std::string error;
    EXPECT_FALSE(EvaluateXPath("number(3 +)", value, &error));
    EXPECT_FALSE(error.empty());
}

}  // namespace engine
