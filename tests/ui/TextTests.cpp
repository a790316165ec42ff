#include "data/master/MasterdataAccessor.hpp"
#include "engine/Clock.hpp"
#include "engine/draw/Font.hpp"
#include "engine/draw/TextLayout.hpp"
#include "engine/Platform.hpp"
#include "engine/Scene.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/text.hpp"
#include "tests/Frames.hpp"
#include "tests/Main.hpp"
#include "tests/Parse.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Texts.hpp"
#include "tests/Widgets.hpp"
#include "ui/text/FontTagResolver.hpp"
#include "ui/text/QelUITextCountUp.hpp"

using namespace App;

TEST(FontTagResolver, KnowsTheHeroAndLongDashes)
{
    FontTagResolver resolver;
    EXPECT_EQ(resolver.ReplaceHeroName("※※!"), "※※!");
    resolver.SetHeroName("Tarry");
    resolver.SetHeroName("");
    EXPECT_EQ(resolver.ReplaceHeroName("※※ and ※※※※, ※"), "Tarry and Tarry, ※");
    EXPECT_EQ(FontTagResolver::ReplaceDashSpace("―――", -0.5f), "―<space=-0.5em>―<space=-0.5em>―");
    resolver.SetMonologueColorString("FFFFFF");
    resolver.SetMessage("x", true, 0);
    EXPECT_EQ(resolver.Message(), "<color=#FFFFFF>x</color>");
}

TEST(FontTagResolver, NeverCutsATag)
{
    FontTagResolver resolver;
    resolver.SetMessage("潮a<b>b</b>", false, 0);
    EXPECT_EQ(resolver.ReadMessage(), (std::vector<std::string>{"潮", "潮a<b>", "潮a<b>b</b>"}));
    resolver.SetMessage("1 < 2 <b>x</b>", false, 0);
    EXPECT_EQ(resolver.ReadMessage(),
        (std::vector<std::string>{"1", "1 ", "1 <", "1 < ", "1 < 2", "1 < 2 <b>", "1 < 2 <b>x</b>"}));
    resolver.SetMessage("1 < 2", false, 0);
    EXPECT_EQ(resolver.ReadMessage().size(), 5u);
    resolver.SetMessage("", false, 0);
    EXPECT_TRUE(resolver.ReadMessage().empty());
}

TEST(TextTagReplace, GivesTheFontsAndLooksOfTheDesignData)
{
    MasterdataAccessor& master = MasterdataAccessor::Instance();
    master.Set(MasterRows::FromJson(RecordOf<MstFontRecord>::Info, R"([
        {"id": 1, "name": "Talk", "tag_name": "talk", "parent_path": "Font/", "font_name": "Sea"},
        {"id": 2, "name": "Untagged", "parent_path": "Font/", "font_name": "Sky"}])"));
    master.Set(MasterRows::FromJson(RecordOf<MstFontMaterialRecord>::Info,
        R"([{"id": 1, "tag_name": "glow", "font_id": 1, "material_name": "SeaGlow"}])"));
    EXPECT_EQ(TextTagReplace().Replace("<font=Talk>a</font><font=Untagged><material=glow>b<font=Talk>"),
        "<font=Font/Sea>a</font><font=Untagged><material=Font/SeaGlow>b<font=Font/Sea>");
}

TEST(MessageText, StaysUntilAScreenWritesAnother)
{
    const auto say = [](const char* text)
    { Put<MstMessageRecord>(MasterdataAccessor::Instance(), {{.MsgType = MstMessageTypeEnum::Party, .Ja = text}}); };
    say("Crew");
    SceneObject* window = Instantiate(ParseTemplate(R"({"name": "Window", "active": false, "children": [
        {"name": "Caption", "MessageText": {"message": "Party"}, "Label": {"Text": "sample"}},
        {"name": "Name", "MessageText": {"message": "Party"}, "Label": {"Text": "sample"}}]})"),
        MakeCanvas());
    const auto texts = [window] { return TextOf(window, "Caption") + ", " + TextOf(window, "Name"); };
    FindObjectInChildren(window, "Name")->Get<Label>()->Text = "Ebb"; // nobody has seen it yet
    window->SetActive(true);
    EXPECT_EQ(texts(), "Crew, Ebb");

    window->SetActive(false);
    say("編成");
    window->SetActive(true);
    EXPECT_EQ(texts(), "編成, Ebb") << "in another language";
    Scene::Clear();
}

TEST(TextLayout, ShowsTheFontsAndLooksThatATextNames)
{
    Font::Instance().Load(Folders::BuiltIn() + "/font/ipaexg.ttf");
    const TextLayout layout(
        "a<font=font/ipaexm>b</font><material=font/OverPicture>c</material><font=None>d", {}, {900, 50});
    ASSERT_EQ(layout.Characters.size(), 4u);
    const auto& [a, b, c, d] = *reinterpret_cast<const TextLayout::Character(*)[4]>(layout.Characters.data());
    EXPECT_NE(b.Face, a.Face);
    EXPECT_EQ(c.Face, a.Face);
    EXPECT_EQ(d.Face, a.Face) << "there is no such font";
    ASSERT_TRUE(c.Look);
    EXPECT_EQ(c.Look->Rim, 3);
    EXPECT_FALSE(d.Look);
    Scene::Clear();
}

TEST(TextLayout, GivesEnglishItsOwnSigns)
{
    Font::Instance().Load(Folders::BuiltIn() + "/font/ipaexg.ttf");
    const auto signsOf = [](const char* text)
    {
        std::u32string signs;
        for (const TextLayout::Character& character : TextLayout(text, {}, {900, 50}).Characters)
            signs += character.Code;
        return signs;
    };
    EXPECT_EQ(signsOf("「Lv」：【S】Rank"), U"“Lv”:[S]Rank");
    EXPECT_EQ(signsOf("【S】ランク"), U"【S】ランク");
    EXPECT_EQ(signsOf("～Soup～"), U"–Soup–");
    EXPECT_EQ(signsOf("A (50pt～)"), U"A (50pt+)");
    EXPECT_EQ(signsOf("50pt～"), U"50pt+");
    EXPECT_EQ(TextLayout("【S】", {}, {900, 50}).Size.X, TextLayout("[S]", {}, {900, 50}).Size.X);
    EXPECT_EQ(TextLayout("【S】Rank", {}, {900, 50}).Size.X, TextLayout("[S] Rank", {}, {900, 50}).Size.X);
    EXPECT_EQ(TextLayout("Species:Fish 10:30", {}, {900, 50}).Size.X,
        TextLayout("Species: Fish 10:30", {}, {900, 50}).Size.X);
    EXPECT_EQ(TextLayout("12-13～01-24", {}, {900, 50}).Size.X, TextLayout("12-13– 01-24", {}, {900, 50}).Size.X);
    Scene::Clear();
}

TEST(Font, DrawsNoGlyphThatIsLargerThanAPage)
{
    Font::Instance().Load(Folders::BuiltIn() + "/font/ipaexg.ttf");
    for (const float size : {6000.0f, 1e30f, -5.0f, std::nanf("")}) // "<size=6000>" may stand in any text
    {
        const Rect drawn = Font::Instance().Get(U'W', size, size).Picture.Pixels;
        EXPECT_LT(drawn.X + drawn.Width, Atlas::PageSize) << size;
        EXPECT_LT(drawn.Y + drawn.Height, Atlas::PageSize) << size;
    }
}

TEST(QelUITextCountUp, CountsToItsTarget)
{
    Clock::Start(true);
    auto* object = MakeCanvas();
    auto* label = object->Add<Label>();
    auto* counter = object->Add<QelUITextCountUp>();
    counter->Set(12345, true);
    counter->Play();
    RunFrames(30);
    EXPECT_TRUE(counter->IsPlaying());
    std::string half = label->Text;
    EXPECT_EQ(std::erase(half, ','), 1u) << label->Text;
    EXPECT_NEAR(std::stoi(half), 6172, 400);
    RunFrames(40);
    EXPECT_EQ(label->Text, "12,345");
    Scene::Clear();
}

TEST(QelUITextCountUp, CountsDownFromWhatItsLabelShows)
{
    Clock::Start(true);
    auto* object = Instantiate(ParseTemplate(R"({"name": "Number", "Label": {}, "QelUITextCountUp":
        {"fromType": "Current", "playOnEnable": false, "duration": 1}})"),
        MakeCanvas());
    object->Get<Label>()->Text = "10,000";
    const auto counter = object->Get<QelUITextCountUp>();
    counter->ForceSet(0, 2000, true);
    EXPECT_EQ(object->Get<Label>()->Text, "10,000");
    counter->Play();
    RunFrames(15);
    EXPECT_NEAR(std::stoi(object->Get<Label>()->Text), 6, 1) << object->Get<Label>()->Text;
    RunFrames(20);
    EXPECT_EQ(object->Get<Label>()->Text, "2,000");
    Scene::Clear();
}
