/*
 * Drives the dialog that a long press in the active order list opens, through the scene's own
 * objects and buttons. The fixture puts the dialog manager into the scene first, and the lookups
 * ask it for the dialog on top. The two tests that press wait for a turn, long-press the card of
 * one fighter and run frames before they look at the result. The text of the resistances is
 * checked by itself, without a scene lookup.
 */
#include "battle/hud/order/ActiveOrderList.hpp"
#include "battle/hud/sheet/CharacterBattleInfoDialogContent.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/tutorial.hpp"
#include "tests/battle/ControlTest.hpp"

using namespace App;

namespace
{

class SheetTest : public ControlTest
{
protected:
    void SetUp() override
    {
        ControlTest::SetUp();
        Instantiate(Template::Find("dialogs/DialogManager"));
    }
    // Asks for the top dialog anew at each call and gives null when there is none, so callers that
    // use the result at once need an open dialog.
    static SceneObject* FindInSheet(const char* name)
    {
        const auto dialog = DialogManager::GetDialog(DialogManager::GetTopDialogId());
        return dialog ? FindObjectInChildren(dialog->GetSceneObject(), name) : nullptr;
    }
    void PressLong(const CharacterActor* figure) const
    {
        for (const auto& card : Find("ActiveOrderList")->GetAllInChildren<ActiveOrderListItem>())
            if (card->GetCharacterActor() == figure)
                card->GetSceneObject()->GetInChildren<AppButton>()->OnLongPress();
        RunFrames(20);
    }
};

} // namespace

TEST_F(SheetTest, ResistancesAreTold)
{
    // The rate is cut down to whole hundreds and its sign turned round: 2'550 gives 25 and is told
    // as "-25". The sign is set before the cut shows, so 50 still reads "-0", while a plain 0 has
    // no sign.
    const struct
    {
        int64_t Rate;
        const char* Text;
    } cases[] = {{0, "0"}, {2'550, "-25"}, {-5'000, "+50"}, {50, "-0"}};
    for (const auto& [rate, text] : cases)
        EXPECT_EQ(CharacterResistInfoItem::GetText(rate), text);
}

TEST_F(SheetTest, TheArrowsPassOverTheFallen)
{
    auto* system = WaitForTurn();
    const auto figures = Find("ActiveOrderList")->Get<ActiveOrderList>()->CharacterActors(); // the strip's own changes
    PressLong(figures[1]);
    const auto press = [&](const char* arrow, size_t shown)
    {
        FindInSheet(arrow)->Get<AppButton>()->OnClick();
        RunFrames(1);
        EXPECT_EQ(FindInSheet("TextName")->Get<Label>()->Text, figures[shown]->Status->GetName());
    };
    // With 2 and 5 down, the way right from 1 is 3, then 4, and ends there; the way left is 3, 1,
    // 0.
    figures[2]->Status->AddDamage(figures[2]->Status->Hp());
    figures[5]->Status->AddDamage(figures[5]->Status->Hp());
    system->UpdateActiveOrder();
    press("ButtonRight", 3);
    press("ButtonRight", 4);
    EXPECT_FALSE(FindInSheet("ButtonRight")->IsActive());
    press("ButtonLeft", 3);
    press("ButtonLeft", 1);
    press("ButtonLeft", 0);
    EXPECT_FALSE(FindInSheet("ButtonLeft")->IsActive());
    EXPECT_EQ(FindInSheet("Ailments")->GetAllInChildren<CharacterAilmentInfoItem>().size(), 18u);
}

TEST_F(SheetTest, LessonsHaveNone)
{
    // The tutorial type is set before the battle starts, and it is what keeps the press from
    // opening a dialog.
    const auto setting = Setting(5, TicketHall, 3);
    setting->Tutorial = MstTutorialTypeEnum::PrologueBattle02;
    PressLong(WaitForTurn(setting)->ActiveCharacter());
    EXPECT_FALSE(DialogManager::IsOpenDialog());
}
