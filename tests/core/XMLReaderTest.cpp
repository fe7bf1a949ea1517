#include <gtest/gtest.h>

#include "core/xml/XMLReader.h"
#include "engine/base/Text.h"

namespace Vosk::XML {

TEST(XMLReader, ReadsElementsTextsAndCdata) {
    auto root = XMLReader().read(R"(<?xml version="1.0"?><a x="1"><b>hi</b><c/></a>)");
    const XMLNode* a = root->children.at(0).get();
    EXPECT_EQ(a->GetAttributeAsInt("x"), 1);
    EXPECT_EQ(a->children.size(), 2u);
    EXPECT_EQ((*a)["b"]->innerText, "hi");
    EXPECT_EQ((*a)["b"]->parentNode, a);
    EXPECT_EQ((*a)["d"], nullptr);
    EXPECT_EQ(a->innerText, "");

    struct Case {
        const char* xml;
        const char* innerText;
        const char* cdata;
    } cases[] = {{"<t><![CDATA[x < y]]></t>", "<![CDATA[x < y]]>", "x < y"},
                 {"<t> <![CDATA[a>b]]> \n <![CDATA[c]]>\n</t><u/>", " <![CDATA[a>b]]> \n <![CDATA[c]]>\n", "a>bc"},
                 {"<t>a<!-- c -->b</t>", "->b", ""},
                 {"<t>cut short", "", ""}};
    for (const Case& c : cases) {
        auto read = XMLReader().read(c.xml);
        EXPECT_EQ(read->children.at(0)->innerText, c.innerText) << c.xml;
        EXPECT_EQ(read->children.at(0)->cdata, c.cdata) << c.xml;
    }
}

TEST(XMLReader, RefusesWhatIsMalformed) {
    std::string deep;
    for (int i = 0; i < 100000; ++i) deep += "<a>";
    for (const std::string& xml : {std::string(R"(<a k="1" k="2"/>)"), std::string("<a></a></a>"),
                                   std::string("<a><></a>"), std::string("<a><![CDATA[x]]>"), deep})
        EXPECT_THROW(XMLReader().read(xml), std::invalid_argument) << xml.substr(0, 40);
}

TEST(XMLNode, GivesAttributesAsTheirType) {
    auto root = XMLReader().read(R"(<a f="1.5" v="1.5,2,3" b="TRUE" no="yes" empty="" =" 1")"
                                 R"( long="9999999999999999999999999999999999999999,4"/>)");
    const XMLNode& a = *root->children.at(0);
    EXPECT_EQ(a.GetAttributeAsFloat("f"), 1.5f);
    EXPECT_TRUE(std::isnan(a.GetAttributeAsFloat("none")));
    EXPECT_EQ(a.GetAttributeAsVector2("v"), engine::Vector2(1.5f, 2));
    EXPECT_EQ(a.GetAttributeAsVector3("v"), engine::Vector3(0, 2, 3));
    EXPECT_EQ(a.GetAttributeAsVector4("v"), (engine::Vector4{1.5f, 2, 3, 0}));
    EXPECT_EQ(a.GetAttributeAsVector3("long"), engine::Vector3(0, 4, 0));  // too long to be a number
    EXPECT_EQ(a.GetAttributeAsVector2("empty", {7, 7}), engine::Vector2());
    EXPECT_TRUE(a.GetAttributeAsBool("b"));
    EXPECT_FALSE(a.GetAttributeAsBool("no", true));
    EXPECT_EQ(a.GetAttributeAsString("none", "else"), "else");
    EXPECT_THROW(a.GetAttributeAsInt("no"), std::invalid_argument);
}

}  // namespace Vosk::XML
