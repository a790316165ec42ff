/*
 * Tests how the talk window lays out a line while its letters come one after another. Both tests
 * play a story of one Talk command, find the label named Message and look at its layout, first
 * over the frames of real writing, then with the written beginning handed in directly. The place
 * of a letter must not depend on how much is shown.
 */
#include "engine/ui/Label.hpp"
#include "tests/drama/StoryFixture.hpp"

namespace
{

class TalkTest : public StoryFixture
{
protected:
    // Is null as long as there is no such label, so callers look again frame by frame.
    static Handle<Label> Message() // of the line that is being said
    {
        for (const auto& label : DramaSystem::Instance()->DramaTalk()->GetSceneObject()->GetAllInChildren<Label>())
            if (label->GetSceneObject()->Name == "Message")
                return label;
        return nullptr;
    }
};

} // namespace

TEST_F(TalkTest, CentredLinesStandStillWhileTheyAreWritten)
{
    Write({Make(DramaCommandType::Talk,
        DramaCommandTalk{.Message = Text("Closed.\nBack after <r=いつか>high</r> water."), .AlignCenter = true})});
    Start();
    Finish(DramaManager::Instance()->PlayDrama());
    std::map<int, std::set<int>> begins; // of the lines, in all frames
    float end = 0, room = 0;
    for (int frame = 0; frame < 90; ++frame)
    {
        FrameLoop::RunFrame();
        const auto label = Message();
        if (!label)
            continue;
        room = label->GetRect()->GetRect().Width;
        // C and B occur once each, as the first letters of the two lines, so these are the places
        // where the lines begin. Centring anew for each letter would put several places in a set.
        for (const auto& character : label->Layout().Characters)
            if (character.Code == 'C' || character.Code == 'B')
                begins[character.Line].insert(int(std::lround(character.Pen.X)));
        for (const auto& line : label->Layout().Lines)
            end = line.Width; // what stands before it, too
    }
    ASSERT_EQ(begins.size(), 2u);
    for (const auto& [line, places] : begins)
        EXPECT_EQ(places.size(), 1u) << "line " << line;
    const int first = *begins[0].begin(), second = *begins[1].begin();
    EXPECT_GT(first, second) << "the shorter one begins further in";
    // In a room of 600, a line that begins at 100 and ends at 500 leaves 100 after it, and 500 +
    // 100 gives the room again.
    EXPECT_NEAR(end + float(second), room, 3.0f) << "as much room after it as before";
}

TEST_F(TalkTest, NoWordMovesToTheNextLineWhileItIsWritten)
{
    Write({Line()});
    Start();
    Finish(DramaManager::Instance()->PlayDrama());
    for (int frame = 0; frame < 30 && !Message(); ++frame)
        FrameLoop::RunFrame();
    const auto label = Message();
    ASSERT_TRUE(label);
    const auto window = DramaSystem::Instance()->DramaTalk()->CurrentWindow();
    // The 4 of the second case are two letters of the reading, the word itself and the one after
    // it.
    for (const auto& [message, beginning, shown] : {std::tuple("The ferry leaves.", "The", 3), // letters
             {"<r=しお>潮</r>が<r=ひ>引</r>く。", "<r=しお>潮</r>が", 4}, // those of readings, too
             {"<r=しお>潮</r>が<r=ひ>引</r>く。", "<r=しお>", 0}, // which come with the word's last one
             {"<r=うみべ>海辺</r>で", "<r=うみべ>海", 1}, // so this is the word's first
             {"潮が引く。\n<r=まち>街</r>だ。", "潮", 2}}) // one isn't seen
    {
        window->WriteMessage(message, message);
        const auto whole = label->Layout();
        EXPECT_EQ(size_t(label->VisibleCharacters), whole.Characters.size()) << message;
        window->WriteMessage(message, beginning);
        EXPECT_EQ(label->VisibleCharacters, shown) << message;
        EXPECT_EQ(label->Layout().Characters.size(), whole.Characters.size()) << "each has its place";
    }
}
