/*
 * Checks the dialogs that ask before gear is spent or taken apart. A question runs as a coroutine
 * that opens a dialog and ends once it is answered; the fixture drives it by hand together with
 * the frames. Answers and selections come back through handles that the test and the dialog share,
 * so a test can look at them while the question is still open. Buttons are searched in the topmost
 * dialog, which is how a second question on top of the first gets its answer.
 */
#include "core/Message.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "gear/checks/WeaponDismantleCheckDialogContent.hpp"
#include "gear/checks/WeaponDismantleSelectDialogContent.hpp"
#include "gear/checks/WeaponLimitBreakItemCheckDialogContent.hpp"
#include "records/master/message_ids.hpp"
#include "storage/AppPrefs.hpp"
#include "tests/hub/HubCanvasTest.hpp"
#include "tests/rules/Rows.hpp"
#include "tests/Texts.hpp"

using namespace App;

namespace
{

// Order matters in SetUp: the canvas has to exist and the scene has to begin before the dialog
// manager is placed in it. After that, Ask starts a question and Press answers whichever dialog is
// on top.
class CheckDialogTest : public HubCanvasTest
{
protected:
    void SetUp() override
    {
        HubCanvasTest::SetUp();
        Begin();
        Instantiate(Template::Find("dialogs/DialogManager"));
    }

    void Ask(Routine question)
    {
        _question.Start(std::move(question));
        Wait();
    }
    // The coroutine moves on just when it is updated here, in turn with the frames that the
    // dialogs need. Forty rounds leave room for one dialog to close and the next to open.
    void Wait()
    {
        for (int i = 0; i < 40; ++i)
        {
            _question.Update();
            FrameLoop::RunFrame();
        }
    }
    // A dialog must be open, since the one on top is used without a check.
    static SceneObject* Find(const char* name)
    {
        return FindObjectInChildren(DialogManager::GetDialog(DialogManager::GetTopDialogId())->GetSceneObject(), name);
    }
    static std::string GetNum(const char* name) { return TextOf(Find(name), "Num"); }
    void Press(const char* name)
    {
        PointerEvent tap;
        Find(name)->Get<AppButton>()->OnPointerClick(tap);
        Wait();
    }

    // Kept in the fixture because a question goes on across several presses.
    Coroutine _question;
};

} // namespace

// A piece that is spent brings one step plus those it has itself, and 5 steps are the most. In the
// first case 2 + 1 + 2 = 5 just fits; in the second 3 + 2 + 1 = 6 is one too many. Glass is
// counted apart, up to 10: 9 + 1 fits, 9 + 1 + 1 does not. Weapons have no glass, so they never
// warn about it.
TEST_F(CheckDialogTest, SaysWhatALimitBreakWastes)
{
    using enum MstMessageTypeEnum;
    constexpr auto Nothing = MstMessageTypeEnum{};
    constexpr int32_t usable = 10; // of what raises a spirit's level cap
    const struct
    {
        int32_t Steps, Glass;
        std::vector<std::pair<int32_t, int32_t>> Spent;
        MstMessageTypeEnum Weapon, Spirit;
    } cases[] = {
        {2, 0, {{0, 0}, {1, 0}}, Nothing, Nothing},
        {3, 0, {{1, 0}, {0, 0}}, LimitBreakOverMessage, LimitBreakOverMessage},
        {5, 0, {{0, 0}}, LimitBreakOverMessage, LimitBreakOverMessage},
        {5, usable, {}, Nothing, Nothing},
        {0, usable - 1, {{0, 1}}, Nothing, Nothing},
        {0, usable - 1, {{0, 1}, {0, 1}}, Nothing, AddMaxLvMaterialOverMessage},
        {5, usable, {{0, 1}}, LimitBreakOverMessage, LimitBreakAndAddMaxLvMaterialOverMessage},
    };
    for (const auto& [steps, glass, spent, weapon, spirit] : cases)
    {
        List<Ref<WeaponData>> weapons;
        List<Ref<SpiritData>> spirits;
        for (const auto& [count, raised] : spent)
        {
            weapons.push_back(MakeRef<WeaponData>(WeaponData{.LimitBreakCnt = count}));
            spirits.push_back(MakeRef<SpiritData>(SpiritData{.LimitBreakCnt = count, .AddMaxLvCount = raised}));
        }
        const auto make = [this]
        {
            return Instantiate<WeaponLimitBreakItemCheckDialogContent>(
                Template::Find(WeaponLimitBreakItemCheckDialogContent::Source), _canvas);
        };
        const auto ofWeapons = make(), ofSpirits = make();
        ofWeapons->Initialize(MakeRef<WeaponData>(WeaponData{.LimitBreakCnt = steps}), weapons);
        ofSpirits->Initialize(MakeRef<SpiritData>(SpiritData{.LimitBreakCnt = steps, .AddMaxLvCount = glass}), spirits);
        EXPECT_EQ(ofWeapons->GetSpiritOverMessage(), Message::Get(weapon));
        EXPECT_EQ(ofSpirits->GetSpiritOverMessage(), Message::Get(spirit));
    }
}

// The weapon already has its 5 steps, so spending another wastes it and a second question follows.
// No must lead back to the first one with nothing decided, which is why the next round can press
// Yes there again.
TEST_F(CheckDialogTest, AsksOnceMoreBeforeSomethingIsLost)
{
    const Answer<bool> isYes;
    const auto complete = MakeRef<WeaponData>(WeaponData{.UniqueIdx = 901, .WeaponId = 3001, .LimitBreakCnt = 5});
    const auto spent = Records<WeaponData>({{.UniqueIdx = 902, .WeaponId = 3001}});
    Ask(Await(CheckDialogContent::Ask<WeaponLimitBreakItemCheckDialogContent>(complete, spent), isYes));
    const int64_t question = DialogManager::GetTopDialogId();
    for (const char* answer : {"No", "Yes"})
    {
        Press("Yes");
        EXPECT_NE(DialogManager::GetTopDialogId(), question);
        EXPECT_FALSE(*isYes);
        Press(answer);
    }
    // The answer is set, the dialogs are closed and the coroutine has ended, so nothing is left
    // waiting.
    EXPECT_TRUE(*isYes);
    EXPECT_FALSE(DialogManager::IsOpenDialog());
    EXPECT_FALSE(_question.IsRunning());
}

TEST_F(CheckDialogTest, ForetellsWhatGearGives)
{
    const auto weapons =
        Records<WeaponData>({{.UniqueIdx = 901, .WeaponId = 1000, .UpgradeCnt = 15, .LimitBreakCnt = 1, .Grade = 1},
            {.UniqueIdx = 902, .WeaponId = 6001, .UpgradeCnt = 10, .Grade = 2}});
    const auto accessories = Records<AccessoryData>({{.UniqueIdx = 901, .AccessoryId = 70001}});
    const Answer<bool> isYes;
    Ask(Await(CheckDialogContent::Ask<WeaponDismantleCheckDialogContent>(weapons, accessories), isYes));
    EXPECT_EQ(GetNum("Blue"), "7");
    EXPECT_EQ(GetNum("Green"), "2");
    EXPECT_NE(GetNum("Gold"), "0");
    EXPECT_FALSE(Find("Equipped")->IsActive());
    EXPECT_TRUE(Find("Rare")->IsActive());
    Press("Yes");
    Press("Yes"); // something rare is among them
    EXPECT_TRUE(*isYes);

    *isYes = false;
    // Takes the number of a weapon that the first party's first unit really carries, as that is
    // what makes it count as equipped.
    const auto worn =
        Records<WeaponData>({{.UniqueIdx = _hub->Partys()[0]->Units[0]->WeaponUniqueIdx, .WeaponId = 1000}});
    Ask(Await(CheckDialogContent::Ask<WeaponDismantleCheckDialogContent>(worn, List<Ref<AccessoryData>>()), isYes));
    EXPECT_TRUE(Find("Equipped")->IsActive());
    EXPECT_FALSE(Find("Rare")->IsActive());
    Press("Yes");
    EXPECT_TRUE(*isYes) << "nothing more is asked";
}

// Switching a rarity on adds those below it, while switching it off removes that one alone. Locked
// weapons are never picked.
TEST_F(CheckDialogTest, PicksGearByItsRarity)
{
    using Select = WeaponDismantleSelectDialogContent;
    // The choice is kept in the preferences, and one left from before would change what is picked
    // at first.
    AppPrefs::SetWeaponAutoDismantleRarityList({});
    Select::Setting setting;
    for (const int64_t weaponId : {1000, 3001, 6001})
        for (const bool isLocked : {false, true})
            setting.WeaponDataList.push_back(MakeRef<WeaponData>(WeaponData{
                .UniqueIdx = 901 + int64_t(setting.WeaponDataList.size()), .WeaponId = weaponId, .IsLock = isLocked}));
    // Enough weapons to go beyond the 100 that can be picked at once.
    for (int64_t i = 0; i < 110; ++i)
        setting.WeaponDataList.push_back(MakeRef<WeaponData>(WeaponData{.UniqueIdx = 1000 + i, .WeaponId = 3001}));
    const Answer<bool> isYes;
    const Answer<Select::Selection> selection;
    Ask(Await(CheckDialogContent::Ask<Select>(setting, selection), isYes));
    // Taps without running frames, so the shared selection has to change at once.
    const auto pickedAfter = [&](const char* tapped)
    {
        Find(tapped)->Get<AppButton>()->OnClick();
        return selection->Weapons.size();
    };
    EXPECT_EQ(selection->Weapons.size(), 1u) << "the lowest ones, at first";
    EXPECT_FALSE(Find("Rarity4")->IsActive()) << "these are kept";
    // With the three rarities on, 1 + 111 + 1 = 113 unlocked weapons would match, and the pick
    // stops at 100.
    EXPECT_EQ(pickedAfter("Rarity3"), 100u);
    EXPECT_EQ(selection->Rarities, (List<int64_t>{1, 2, 3})) << "and all below";
    // Rarity 2 goes off and takes the many 3001 with it, which leaves one weapon each of rarity 1
    // and 3. The next two taps switch those off as well, down to none.
    EXPECT_EQ(pickedAfter("Rarity2"), 2u);
    EXPECT_EQ(pickedAfter("Rarity1"), 1u);
    EXPECT_EQ(pickedAfter("Rarity3"), 0u);
    // Yes with an empty selection closes the dialog but counts as a no.
    Press("Yes");
    EXPECT_FALSE(*isYes) << "there is nothing to take apart";
    EXPECT_FALSE(DialogManager::IsOpenDialog());
}
