/*
 * Checks, on the real design data, that a quest row used again shows nothing of its former quest,
 * and that the table of quest chains follows a change of the data.
 */
#include "core/util/SceneObjectExtensions.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "kit/coast/CoastQuests.hpp"
#include "kit/coast/WorldMapQuestSelectItem.hpp"
#include "records/master/quest.hpp"
#include "tests/DesignData.hpp"
#include "tests/Frames.hpp"
#include "tests/hub/HubCanvasTest.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

class CoastRowTest : public HubCanvasTest
{
protected:
    void SetUp() override
    {
        HubCanvasTest::SetUp();
        LoadDesignData(MasterdataAccessor::Instance());
        _hub->SetDirectUserData(MakeRef<UserData>(), {});
    }
};

} // namespace

TEST_F(CoastRowTest, ShowsItsSignsHoweverItWasUsedBefore)
{
    constexpr int64_t eighthKiln = 1001073, boat = 2000011; // there for a while; there for good
    // An end makes this quest one for a limited time, whose row shows the time and the New mark in
    // turn.
    Put<MstPeriodRecord>(MasterdataAccessor::Instance(), {{.Id = eighthKiln, .End = MakeTime(2031, 4, 5)}});
    const auto row = Make<WorldMapQuestSelectItem>("coast/QuestRow");
    const auto show = [&row](int64_t id)
    { row->Initialize(Master().Get<MstQuestRecord>().Get(id), {}, WorldMapQuestRow::CheckResult::Playable, true); };
    const auto* mark = FindObjectInChildren(row->GetSceneObject(), "New")->Get<CanvasGroup>().operator->();
    show(eighthKiln);
    // Long enough for the mark to have faded out for the time.
    RunSeconds(3);
    EXPECT_EQ(mark->Opacity, 0) << "it takes turns with the time";
    show(boat);
    // No frame has run since, so Initialize itself must bring the mark back.
    EXPECT_EQ(mark->Opacity, 1);
}

TEST_F(CoastRowTest, NewDesignDataBringOtherChains)
{
    // This first call may build the table from the design data; were that result simply kept, the
    // check after the change would fail.
    EXPECT_FALSE(GetNextOpenQuestClearTable().empty());
    Put<MstQuestConditionRecord>(MasterdataAccessor::Instance(), {{.Id = 1}});
    EXPECT_TRUE(GetNextOpenQuestClearTable().empty());
}
