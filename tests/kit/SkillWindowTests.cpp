/*
 * Opens the skill and ability windows on the game's design data and reads their texts. A skill's
 * level isn't handed over: it is worked out from the points used in the panel that belongs to it,
 * for one style of clothing. Some windows show what would be, with added levels or an element not
 * yet opened, and must do so without touching the player's own data. The last tests cover how a
 * window asks to be closed and which window a panel calls up.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/Template.hpp"
#include "kit/results/CommonAbilityAndSkillWindowDialogContent.hpp"
#include "kit/skills/CharaInfoAbilityWindow.hpp"
#include "kit/skills/CharaInfoSkillButton.hpp"
#include "kit/skills/CharaInfoSkillWindow.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/skill.hpp"
#include "records/user/chara.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/DesignData.hpp"
#include "tests/queries/FakePlayer.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Texts.hpp"
#include "ui/BackKey.hpp"

using namespace App;
using Slot = MstPlayerSkillSlotEnum;

namespace
{

// FirstSkill is used both as the id of a skill and as the id of the panel that raises it, so the
// design data must give both the same number.
constexpr int64_t Tallier = 1101000, FirstSkill = 11010001, LastSkill = 11010004;

// The game's own coats and skills, of which the player has raised the first skill twice.
class SkillWindowTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        // The skills and panels are looked up by fixed ids, so the design data have to be loaded
        // before a test body runs.
        LoadDesignData(MasterdataAccessor::Instance());
        QueryContext::CurrentPlayer = &_player;
    }
    static Ref<const MstSkillRecord> Skill(int64_t id)
    {
        return MasterdataAccessor::Instance().Get<MstSkillRecord>().Get(id);
    }
    // With 0 points there is still an entry for the panel, and the skill is then shown at level 1.
    static List<Ref<AbilityPanelData>> Raised(int64_t points)
    {
        return Records<AbilityPanelData>(
            {{.StyleId = Tallier, .RarityId = 1, .PanelId = FirstSkill, .UsedPoint = points}});
    }

    FakePlayer _player;
};

} // namespace

TEST_F(SkillWindowTest, ASkillIsAsHighAsItsPanel)
{
    const auto button = Make<CharaInfoSkillButton>("crew/SkillButton");
    const auto window = Make<CharaInfoSkillWindow>("crew/CharaInfoSkillWindow");
    const struct
    {
        Slot In;
        int64_t Skill, Points;
        // Only the window is given the added levels: level 1 with 2 added is 3 there, while the
        // button stays at 1.
        int AddLevel;
        std::string SlotText, OnButton, InWindow;
    } cases[] = {
        {Slot::Slot1, FirstSkill, 0, 0, "1", "1", "1"},
        {Slot::Slot1, FirstSkill, 100000, 0, "1", "5", "5"},
        {Slot::Slot1, FirstSkill, 0, 2, "1", "1", "3"}, // as it would be
        {Slot::Slot4, LastSkill, 0, 0, "OD", "1", "1"},
    };
    // Button and window serve all cases in turn, so the 5 of the second has to go back to 1 on the
    // button in the third.
    for (const auto& [slot, skill, points, addLevel, slotText, onButton, inWindow] : cases)
    {
        button->Initialize({}, slot, Skill(skill), Tallier, Raised(points), false);
        EXPECT_EQ(TextOf(button, "Slot"), slotText);
        EXPECT_EQ(TextOf(button, "Level"), onButton) << points;
        window->Initialize({}, {}, Skill(skill), slot, Tallier, Raised(points), addLevel, false);
        EXPECT_EQ(TextOf(window, "Slot"), slotText);
        EXPECT_EQ(TextOf(window, "Level"), inWindow) << points << " " << addLevel;
        EXPECT_FALSE(TextOf(window, "Description").empty());
    }
}

TEST_F(SkillWindowTest, APanelTellsWhatItGives)
{
    const auto window = Make<CharaInfoAbilityWindow>("crew/CharaInfoAbilityWindow");
    const auto panels = MasterdataAccessor::Instance().Get<MstAbilityPanelRecord>();
    // The text joins what the panel raises with its amount at the given level. At level 0 there is
    // no amount, and "Not yet" takes its place.
    const struct
    {
        int64_t Panel;
        int32_t Level;
        std::string Text;
    } cases[] = {
        {11010006, 2, "Strength +4"},
        {11010006, 0, "Strength Not yet"},
    };
    for (const auto& [panel, level, text] : cases)
    {
        window->InitializeByAbilityPanel({}, {}, panels.Get(panel), Tallier, level);
        EXPECT_EQ(TextOf(window, "Description"), text);
    }
    window->InitializeByAbilityPanel({}, {}, panels.Get(11010009), Tallier, 1);
    EXPECT_FALSE(TextOf(window, "Name").empty());
    EXPECT_FALSE(TextOf(window, "Description").empty());
}

TEST_F(SkillWindowTest, AnElementIsShownAsIfItWereOpen)
{
    auto& master = MasterdataAccessor::Instance();
    Put<MstAbilityPanelRecord>(master,
        {{.Id = 1,
             .PanelType = MstAbilityPanelTypeEnum::SkillElementOpen,
             .SkillId = FirstSkill,
             .SkillSlot = Slot::Slot3},
            {.Id = 2, .PanelType = MstAbilityPanelTypeEnum::StatusUp}});
    // The rows are fetched by position below, so their order counts: the first opens an element,
    // the second raises a status.
    Put<MstAbilityPanelSetRecord>(master,
        {{.Id = Tallier, .PlayerRarityId = 1, .PanelId = 1, .MaxLv = 5, .PointId = 1},
            {.Id = Tallier, .PlayerRarityId = 1, .PanelId = 2, .MaxLv = 5, .PointId = 1}});
    const auto sets = master.Get<MstAbilityPanelSetRecord>();
    // The player has the panel but has used no points in it, which is how it must still be after
    // the window has shown it as open.
    _player.Data.AbilityPanels = Records<AbilityPanelData>({{.StyleId = Tallier, .RarityId = 1, .PanelId = 1}});
    const auto window = Make<CharaInfoSkillWindow>("crew/CharaInfoSkillWindow");
    // This is tried on a fresh window, since a name left by an earlier call would spoil the check
    // for an empty one.
    window->InitializeByOpenElement({}, {}, sets.At(1));
    EXPECT_EQ(TextOf(window, "Name"), "") << "that panel is about something else";
    // The slot comes from the panel's record, which says Slot3, and not from where the skill is
    // used in the other tests.
    window->InitializeByOpenElement({}, {}, sets.At(0));
    EXPECT_EQ(TextOf(window, "Name"), std::string(Skill(FirstSkill)->DisplayName));
    EXPECT_EQ(TextOf(window, "Slot"), "3");
    EXPECT_EQ(_player.Data.AbilityPanels.front()->UsedPoint, 0) << "the player's own stay as they are";
}

TEST_F(SkillWindowTest, AsksOnceToBeClosed)
{
    int asked = 0;
    const auto window = Make<CharaInfoSkillWindow>("crew/CharaInfoSkillWindow");
    const auto cover = FindObjectInChildren(window->GetSceneObject(), "Cover");
    // Without a callback for closing, the window has nobody to ask, so its cover stays off.
    window->Initialize({}, {}, Skill(FirstSkill), Slot::Slot1, Tallier, {}, 0, false);
    EXPECT_FALSE(cover->IsActive()) << "it is part of a dialog";
    window->Initialize({this, [&asked](bool) { ++asked; }}, {}, Skill(FirstSkill), Slot::Slot1, Tallier, {}, 0, false);
    EXPECT_TRUE(cover->IsActive());
    // The second click stands for an impatient player. The callback must run for the first alone,
    // or whoever listens would close twice.
    for (int i = 0; i < 2; ++i)
        cover->Get<AppButton>()->OnClick();
    EXPECT_EQ(asked, 1);
}

TEST_F(SkillWindowTest, EachKindOfPanelHasItsWindow)
{
    const auto content = Make<CommonAbilityAndSkillWindowDialogContent>("kit/AbilityAndSkillWindow");
    const auto& master = MasterdataAccessor::Instance();
    using Type = MstAbilityPanelTypeEnum;
    const std::pair<Type, std::string> cases[] = {
        {Type::SkillUp, "SkillWindow"}, {Type::AbilityUp, "AbilityWindow"}, {Type::StatusUp, "AbilityWindow"}};
    for (const auto& [type, expected] : cases)
    {
        const auto panels = master.Get<MstAbilityPanelSetRecord>();
        // A set row names its panel only by id, so the type is looked up in the panel table. Each
        // row that is passed on the way needs a panel there, as the result is used unchecked.
        const auto panel = panels.Find([&master, type](const auto& row)
            { return master.Get<MstAbilityPanelRecord>().Get(row.PanelId)->PanelType == type; });
        // Without a panel of this type there is nothing to hand over, so the test ends here.
        ASSERT_TRUE(panel) << NameOf(type);
        content->InitializeByPanelRecord(panel, 0);
        std::string shown;
        // The names of all visible windows are joined, so one that stayed open from the case
        // before would show up in the text.
        for (const SceneObject* window : content->GetSceneObject()->Children())
            shown += window->IsActive() ? window->Name : "";
        EXPECT_EQ(shown, expected) << NameOf(type);
    }
}
