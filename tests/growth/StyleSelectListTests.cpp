/*
 * Checks which coats StyleSelectList shows, how they are sorted, and whether a card can be reached
 * during a lesson. The fixture sets up a canvas and the design data; the tests that make a list
 * then add a player with coats of their own choice. Membership is compared as sets of ids, order
 * as a string of ids, and reach by asking the canvas what lies at the middle of a card.
 */
#include "engine/FrameLoop.hpp"
#include "engine/ui/Canvas.hpp"
#include "growth/styles/StyleSelectList.hpp"
#include "hub/DataManager.hpp"
#include "records/master/player_style.hpp"
#include "storage/MasterdataManager.hpp"
#include "tests/CanvasFixture.hpp"
#include "tests/DesignData.hpp"
#include "tests/NoPictures.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

class StyleSelectListTest : public CanvasFixture
{
protected:
    void SetUp() override
    {
        CanvasFixture::SetUp();
        StartWithoutPictures();
        (new SceneObject("Hub"))->Add<MasterdataManager>();
        LoadDesignData(MasterdataAccessor::Instance());
    }

    // Makes a new list for each call and destroys it afterwards, so two modes can be compared
    // without one influencing the other. The set drops the order, which is tested separately.
    std::set<int64_t> List(StyleSelectList::Mode mode)
    {
        const auto list = Make<StyleSelectList>("growth/StyleSelectList");
        list->Initialize({.Mode = mode});
        std::set<int64_t> ids;
        for (const auto& style : list->GetCurrentList())
            ids.insert(style->StyleId);
        list->GetSceneObject()->Destroy();
        return ids;
    }
};

} // namespace

TEST_F(StyleSelectListTest, EveryCoatThatHasAppearedStaysToBeLookedAt)
{
    auto& master = MasterdataAccessor::Instance();
    std::vector<MstPlayerStyleRecord> rows;
    std::set<int64_t> all;
    const auto player = MakeRef<UserData>();
    for (const auto& row : master.Get<MstPlayerStyleRecord>())
    {
        // Each row is copied, since the whole table is put back later. The player gets a coat for
        // positive ids alone, and once for each id even if several rows share it.
        rows.push_back(row);
        if (row.Id > 0 && all.insert(row.Id).second)
            player->PlayerStyles.push_back(MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = row.Id,
                .CurJoinStatus = PlayerStyleData::JoinStatus::Permanent,
                .InitRarityWhenAcquisition = row.InitRarityId}));
    }
    (new SceneObject("Player"))->Add<DataManager>()->SetDirectUserData(player, {});

    Clock::SetNow(MakeTime(2080, 1, 1)); // somebody opens the book once more
    EXPECT_EQ(List(StyleSelectList::Mode::Recollection), all) << "each needs an offer that ends later";

    // The rows are copies, so the new start counts from Put onwards. RarityBreak still lists the
    // coat, while Recollection leaves out this one id.
    const int64_t late = rows.back().Id;
    rows.back().JoinOrderStart = MakeTime(2050, 1, 2);
    Put(master, rows);
    EXPECT_EQ(List(StyleSelectList::Mode::RarityBreak), all);
    all.erase(late);
    EXPECT_EQ(List(StyleSelectList::Mode::Recollection), all) << "it never came";
}

TEST_F(StyleSelectListTest, GuestsStandLastOfThePlayersPeopleOnceTheyCannotJoinAnyMore)
{
    using enum PlayerStyleData::JoinStatus;
    using Chara = CharaData::CharaStatus;
    using Mode = StyleSelectList::Mode;
    const auto make = [](int64_t id, PlayerStyleData::JoinStatus join, Chara chara)
    {
        return MakeRef<PlayerStyleData>(PlayerStyleData{.StyleId = id, .CurJoinStatus = join, .CurCharaStatus = chara});
    };
    const auto order = [&](Mode mode, bool isAscending)
    {
        // Four coats with four different standings. Recollection puts both permanent ones first,
        // then the temporary one, then the invalid one. RarityBreak moves the suspended 3 behind
        // the guest 2, which turns "4321" into "4231". The direction changes nothing, as no two
        // coats here have the same standing.
        Shared::List<Ref<PlayerStyleData>> styles = {make(1, Invalid, Chara::Normal), make(2, Temporary, Chara::Normal),
            make(3, Permanent, Chara::Suspend), make(4, Permanent, Chara::Normal)};
        StyleSelectSort::SortImpl(SortParam::Type::Index, styles, isAscending, mode);
        std::string ids;
        for (const auto& style : styles)
            ids += std::to_string(style->StyleId);
        return ids;
    };
    for (const bool isAscending : {true, false})
    {
        EXPECT_EQ(order(Mode::Recollection, isAscending), "4321");
        EXPECT_EQ(order(Mode::RarityBreak, isAscending), "4231");
    }
}

TEST_F(StyleSelectListTest, ALessonsCoatCanBeTappedAlsoInAWindowThatGetsNarrower)
{
    const auto player = MakeRef<UserData>();
    for (const int64_t id : {1101000, 1101100, 1101200})
        player->PlayerStyles.push_back(MakeRef<PlayerStyleData>(
            PlayerStyleData{.StyleId = id, .CurJoinStatus = PlayerStyleData::JoinStatus::Permanent}));
    (new SceneObject("Player"))->Add<DataManager>()->SetDirectUserData(player, {});
    const auto list = Make<StyleSelectList>("growth/StyleSelectList");
    list->Initialize({});
    list->GetRect()->SetWidth(1400);
    // A frame has to pass after each width, so that the cards are laid out for 1400 first and then
    // again for 600, by which time scrolling is off.
    FrameLoop::RunFrame();
    list->SetScrollEnable(false);
    list->GetRect()->SetWidth(600);
    FrameLoop::RunFrame();
    for (const int64_t id : {1101000, 1101100, 1101200})
    {
        const auto button = list->SetButtonForTutorial(id);
        ASSERT_TRUE(button);
        SceneObject* card = button->GetSceneObject();
        // Looks from the middle of the card for what a tap would meet. That may be a part of the
        // card, hence IsBelow; something else lying over it, or nothing at all, fails.
        const SceneObject* top = Canvas::Find(Canvas::ToScreen(card, card->GetRect()->GetRect().Centre())).Object;
        EXPECT_TRUE(top && top->IsBelow(card)) << id;
    }
}
