/*
 * Checks the way from the list of pictures to the finished pixels. ReadPictureList() turns entries
 * and shapes into named wishes, and DrawPicture() turns a wish's arguments into a drawing. The
 * last test covers Reading, which notes the parts of a value that were looked at, so that a change
 * elsewhere can be told from one that matters.
 */
#include "pictures/Generators.hpp"
#include "pictures/PictureList.hpp"

#include "base/Json.hpp"

#include <gmock/gmock.h>
#include <set>

using namespace Pictures;

namespace
{

Value Read(std::string_view text) { return Shared::Json::Parse(text, "test"); }

TEST(PictureListTest, ChoicesMakeOneWishEach)
{
    const Value shapes = Read(R"({"cast": {"Tarry": {"id": 11010}, "Tuck": {}}})");
    const Value list = Read(R"([
        {"name": "a/{who}_{mood}", "each": {"who": "cast", "mood": {"": "calm", "sad": "sad"}}, "draw": "face"},
        {"name": "b{layer}", "each": {"layer": [0, 1]}}])");
    std::vector<std::string> names;
    for (const PictureWish& wish : ReadPictureList(list, shapes))
        names.push_back(wish.Name);
    // The first choice varies slowest. A cast member stands in the name with its id, or with its
    // key where it has none, as Tuck does. For a map of choices the name takes the key and the
    // arguments take the value: "" names the picture that is drawn with "calm".
    EXPECT_THAT(names, testing::ElementsAre("a/11010_", "a/11010_sad", "a/Tuck_", "a/Tuck_sad", "b0", "b1"));
    const PictureWish second = ReadPictureList(list, shapes)[1];
    // The argument keeps the key from the cast, although the name says 11010.
    EXPECT_EQ(second.Arguments["who"].Text(), "Tarry");
    EXPECT_EQ(second.Arguments["mood"].Text(), "sad");
}

TEST(PictureListTest, EveryEntryDrawsSomethingTheSameEachTime)
{
    const Value shapes = Value::ReadFile("content/look/shapes.json");
    std::set<std::string> names, drawn;
    for (const PictureWish& wish : ReadPictureList(Value::ReadFile("content/pictures.json"), shapes))
    {
        EXPECT_TRUE(names.insert(wish.Name).second) << wish.Name << " stands twice in the list";
        const std::string generator(wish.Arguments["draw"].Text());
        // This comes after the check of the name, so that names of skipped pictures are compared
        // too.
        if (wish.Arguments["size"][0].Number() > 300 && drawn.contains(generator))
            continue; // one large picture from each hand is enough
        const Drawing drawing = DrawPicture(shapes, wish.Arguments);
        const Frame& area = drawing.Pixels.Area();
        float seen = 0;
        for (int y = 0; y < area.Bottom; ++y)
            for (int x = 0; x < area.Right; ++x)
                seen += drawing.Pixels.Row(y)[x].a;
        // Adds up the opacity: a picture of 100 by 100 pixels needs more than 500 of its 10,000.
        EXPECT_GT(seen, 0.05f * float(area.Right * area.Bottom)) << wish.Name << " is empty";
        // The second drawing is made once for each generator, when it first turns up, and has to
        // give the same bytes.
        if (drawn.insert(generator).second)
            EXPECT_EQ(drawing.Pixels.ToPng(), DrawPicture(shapes, wish.Arguments).Pixels.ToPng()) << wish.Name;
    }
}

TEST(PictureListTest, WhatNobodyCanDrawIsRefused)
{
    const Value shapes = Value::ReadFile("content/look/shapes.json");
    // An unknown generator, icon and hat: a wrong word deeper in the wish is refused like one at
    // the top.
    for (const char* wish :
        {R"({"draw": "dragon", "size": [8, 8]})", R"({"draw": "icon", "icon": "dragon", "size": [8, 8]})",
            R"({"draw": "face", "who": "Tarry", "hat": "crown", "size": [8, 8]})"})
        EXPECT_THROW(DrawPicture(shapes, Read(wish)), std::runtime_error) << wish;
}

TEST(ReadingTest, TellsWhatAPictureIsMadeOf)
{
    const char* before = R"({"places": {"quay": 1, "wood": 2}, "people": {"arm": 3}, "hours": {"dusk": 4}})";
    const Value shapes = Read(before);
    std::string parts;
    {
        // Notes what is read from shapes while it lives; the block ends it before the comparisons
        // below read anything.
        const Reading reading(shapes);
        shapes["places"]["quay"].Whole();
        shapes["people"].Items();
        // Asking in vain counts as reading too, because the answer would be different if "noon"
        // were added.
        shapes["hours"]["noon"].Exists();
        for (const std::string& part : reading.Parts())
            parts += (parts.empty() ? "" : "\t") + part;
    }
    EXPECT_EQ(parts, "hours/noon\tpeople\tplaces/quay");

    // The first change touches just what nobody read: "wood", "dusk" and a new "foes". In the
    // third, "leg" counts because Items() went through the whole of "people".
    const std::pair<const char*, bool> changes[] = {
        {R"({"places": {"quay": 1, "wood": 9}, "people": {"arm": 3}, "hours": {"dusk": 9}, "foes": {}})", false},
        {R"({"places": {"quay": 9, "wood": 2}, "people": {"arm": 3}, "hours": {"dusk": 4}})", true},
        {R"({"places": {"quay": 1, "wood": 2}, "people": {"arm": 3, "leg": 1}, "hours": {"dusk": 4}})", true},
        {R"({"places": {"quay": 1, "wood": 2}, "people": {"arm": 3}, "hours": {"dusk": 4, "noon": 5}})", true}};
    for (const auto& [after, isOther] : changes)
        EXPECT_EQ(Reading::Write(Read(after), parts) != Reading::Write(shapes, parts), isOther) << after;
}

} // namespace
