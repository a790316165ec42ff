// Drawing from the box, and how everything that came out of it is shown.
#include "box/EventGachaSequence.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/util/Lottery.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/event/EventGachas.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/user/ItemSubParams.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "draws/GachaManager.hpp"
#include "gear/MakeRoom.hpp"
#include "gear/reward/WeaponReward.hpp"
#include "hub/event/StoryTours.hpp"
#include "kit/rewards/ItemGetDialogContent.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

namespace
{

constexpr int64_t NeedJudgeEffectRarity = 4; // plainer weapons are shown only when they are new

// Picks out what ShowNewcomers presents through GachaManager. An empty entry counts as no newcomer
// and is dropped there.
bool IsNewcomer(const Ref<ItemModel>& item)
{
    return item && (item->ItemType == MstItemTypeEnum::Style || item->ItemType == MstItemTypeEnum::Spirit);
}

} // namespace

// ---- before

Routine EventGachaSequence::Open(int64_t openNum)
{
    // Checked against the numbers at hand, so a draw that can't be had is refused before anything
    // is sent.
    if (const std::string shortage = GetShortage(openNum); !shortage.empty())
    {
        SimpleInformation::Tell(shortage);
        co_return;
    }
    if (!co_await CheckEquipOver())
        co_return;
    // Read before the request, so that Present looks the hits up in the box they came from, even
    // if the player's data has moved on to another by then.
    const int64_t boxCount = GetEventGachaData(&Hub()->User(), _gacha->Id)->BoxCount;
    const auto answer = co_await Hub<StoryTours>()->SendEventGachaOpen(_gacha->Id, openNum);
    // An answer that is null ends the draw without a message from here; any other failure is told.
    if (IsSuccess(answer))
        co_yield Present(answer, boxCount);
    else if (answer)
        co_yield DialogManager::TellFailure(answer);
}

std::string EventGachaSequence::GetShortage(int64_t openNum) const
{
    const auto numbers = Hub<StoryTours>()->GetBoxNumbers(_gacha);
    // The box is looked at before the points: with 5 left, a draw of 10 is told BoxLessThan,
    // however few points there are. With 50 left and points for 7, it is told which points are
    // lacking.
    if (numbers.Remain < openNum)
        return Message::Get(MstMessageTypeEnum::BoxLessThan, {openNum});
    if (numbers.ByPoint >= openNum)
        return "";
    // Not something the player holds: it is built only to look up the name of the points, which
    // are keyed by event type and tour.
    const ItemModel point{
        .ItemType = MstItemTypeEnum::EventItem, .ItemId = int64_t(_gacha->EventType), .EventId = _tour->Id};
    return Message::Get(MstMessageTypeEnum::MsgShortage, {GetItemName(&point, Master())});
}

// Only what the box may still hold has to fit in.
Reply<bool> EventGachaSequence::CheckEquipOver()
{
    const UserData& user = Hub()->User();
    const auto full = StockDef::IsEntrable(Master(), Hub()->GetUserLv(), int32_t(user.Weapons.size()),
        int32_t(user.Spirits.size()), int32_t(user.Accessorys.size()))
                          .second;
    const auto isFull = [&](const auto& prize)
    { return Master().Get<MstRewardRecord>().Get(prize.first->RewardId)->ItemType == full.front(); };
    // A full stock of weapons doesn't stop the draw when the box has no weapon, spirit or
    // accessory left to give.
    if (full.empty() || std::ranges::none_of(GetRemainLotSetRewards(_gacha), isFull))
        co_return true;
    using enum MstMessageTypeEnum;
    // Accessories have a question of their own, but share the button text with weapons.
    const MstItemTypeEnum kind = full.front();
    const bool isSpirit = kind == MstItemTypeEnum::Spirit;
    const auto question = isSpirit           ? MsgToSpiritDismanlte
        : kind == MstItemTypeEnum::Accessory ? MsgToAccessoryDismantle
                                             : MsgToWeaponDismanlte;
    if (co_await DialogManager::Ask(MakeQuestion(
            ConfirmWindow, Message::Get(question), isSpirit ? ToSpiritDismantle : ToWeaponDismantle, Cancel))
        == Dialog::ButtonType::Yes)
        co_yield ShowDismantling({.Root = _root, .CanvasRoot = _nullCanvas}, kind);
    // No draw follows even when room has been made. The player taps again, and all the checks run
    // anew.
    co_return false;
}

// ---- afterwards

Routine EventGachaSequence::Present(Ref<ProtocolEventGachaResponse> response, int64_t boxCount)
{
    const List<Ref<ItemModel>> hits = response->GachaHitItemList, added = response->AddItemList;
    // The overlay is out of sight until the last line. If CheckBoxReset finds the event over, it
    // doesn't return and the overlay stays hidden while the screen is left.
    UIUtil::SetDisplay(_canvasOverlay, false);
    co_yield PlayTreasureCutIn(IsSpecial(hits, boxCount));
    co_yield ShowNewcomers(hits, added);
    co_yield ShowWeapons(added);
    co_yield ShowItemList(added, boxCount);
    // Follows the presentation so that a box emptied by this draw is replaced after its prizes
    // have been seen. The Refresh after it is needed for a box that was not reset, which nothing
    // else here redraws.
    co_yield CheckBoxReset();
    _eventGachaInfo->Refresh();
    UIUtil::SetDisplay(_canvasOverlay, true);
}

// One of the best prizes gives itself away: always when it was the last one, else every other time.
bool EventGachaSequence::IsSpecial(const List<Ref<ItemModel>>& hits, int64_t boxCount) const
{
    const auto isPickup = [&](const Ref<ItemModel>& item)
    {
        // A hit with no record in that box counts as no pickup.
        const auto prize = GetLotSetRecordByItemModel(_gacha, Master(), boxCount, item);
        return prize && prize->PickupFlag == 1;
    };
    if (std::ranges::none_of(hits, isPickup))
        return false;
    // Looks at what remains after the draw. If a pickup had two copies and one came out, the other
    // is still here, so chance decides; with no pickup left the result is true without a random
    // number.
    const auto left = GetRemainLotSetRewards(_gacha);
    return std::ranges::none_of(left, [](const auto& prize) { return prize.first->PickupFlag == 1; })
        || Lottery::Random(2) == 1;
}

Routine EventGachaSequence::PlayTreasureCutIn(bool isSpecial)
{
    const Handle<SceneObject> box =
        Instantiate(Template::Find(isSpecial ? "box/TreasureBoxSpecial" : "box/TreasureBox"), _nullCutIn);
    AudioManager::PlaySe(isSpecial ? SeMap::BundleCue::Se_In_ItemBox_Event02 : SeMap::BundleCue::Se_In_ItemBox_Event01);
    // Waits for the animation to end, as destroying the box any sooner would cut it off.
    co_yield UIUtil::WaitForPlayAnimation(box->Get<ClipPlayer>(), "Default");
    box->Destroy();
}

Routine EventGachaSequence::ShowNewcomers(List<Ref<ItemModel>> hits, List<Ref<ItemModel>> added)
{
    // Only the hits are narrowed down to styles and spirits; the added items go on whole. With no
    // such hit, GachaManager is not opened at all.
    std::erase_if(hits, [](const auto& item) { return !IsNewcomer(item); });
    if (hits.empty())
        co_return;
    // GachaManager hides and shows this screen's root through the callback.
    co_yield GachaManager::Open({.DisplayType = MstGachaDisplayTypeEnum::Story,
                                    .ItemModels = std::move(hits),
                                    .AddItemModels = std::move(added)},
        {this, [this](bool isDisplayed) { UIUtil::SetDisplay(_root, isDisplayed); }});
}

Routine EventGachaSequence::ShowWeapons(List<Ref<ItemModel>> added)
{
    for (const auto& item : added)
    {
        const auto weapon = item && item->ItemType == MstItemTypeEnum::Weapon
            ? GetWeaponData(&Hub()->User(), GetWeaponIdx(item))
            : nullptr;
        // A new weapon of rarity 3 is shown and one already known is not; from 4 on both are. A
        // weapon not found in the player's data is passed over.
        if (!weapon || (GetRarity(weapon, Master()) < NeedJudgeEffectRarity && !IsNew(item)))
            continue;
        const auto reward = Instantiate<WeaponReward>(Template::Find("gear/WeaponReward"), _nullReward);
        co_yield reward->Play({.Weapon = weapon,
            .IsNew = IsNew(item),
            .SnsData = SnsContents::GetEventGachaResultWeaponDetail(weapon->WeaponId)});
        // Each one is removed before the next is made, so they play one after another.
        reward->GetSceneObject()->Destroy();
    }
}

// Each kind once, in the order of the box; what isn't a prize, such as the Buttons for a coat, comes last.
Routine EventGachaSequence::ShowItemList(List<Ref<ItemModel>> added, int64_t boxCount)
{
    // isSame(a) makes a test against a, which it holds by reference, so the test must not outlive
    // a.
    const auto isSame = [](const auto& a)
    { return [&a](const auto& b) { return a->ItemType == b->ItemType && a->ItemId == b->ItemId; }; };
    auto items = List<Ref<ItemModel>>::Empty();
    // Entries of 5 and 3 of the same item become one of 8. The first is copied, because adding to
    // it directly would change the count in the shared model from the response. Empty entries
    // match nothing and are skipped.
    for (const auto& item : added)
        if (const auto same = item ? std::ranges::find_if(items, isSame(item)) : items.end(); same != items.end())
            (*same)->ItemCount += item->ItemCount;
        else if (item)
            items.push_back(MakeRef<ItemModel>(*item));
    if (items.empty())
        co_return;
    auto order = List<Ref<ItemModel>>::Empty();
    for (const auto& prize : GetGachaLotSetRewards(_gacha, Master(), boxCount))
        order.push_back(CreateItemModel(Master().Get<MstRewardRecord>().Get(prize->RewardId)));
    // The key is the place in the box, and an item not found there gets order's size, which is
    // behind all the others. With a box of A, B, the items C, B, A become A, B, C; the stable sort
    // keeps items that aren't prizes in the order they came.
    std::ranges::stable_sort(
        items, {}, [&](const auto& item) { return std::ranges::find_if(order, isSame(item)) - order.begin(); });
    co_yield DialogManager::OpenModal(
        ItemGetDialogContent::MakeSetting({.Title = Message::Get(MstMessageTypeEnum::ReceiveReward),
            .ShowGem = true,
            .ShowSumUpText = true,
            .GemTopOrder = false,
            .DataList = items,
            .IsBoxed = std::ranges::any_of(added, IsInPresentBox)}));
}

} // namespace App
