/*
 * Applies what the player picks up during an escape, at once and without storing it here. Items
 * touched on the map, drawn from chests or won in fights all end in UseItem, which changes the
 * race, the player's figure or the party and returns the text to show. An empty text means that
 * the item has no effect of its own, and the callers choose their message and sound by that.
 */
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/rules/common/ParamRecords.hpp"
#include "dungeon/core/DungeonCore.hpp"
#include "dungeon/escape/DungeonSystemEscape.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/hud/DungeonAutoMessageList.hpp"
#include "dungeon/things/DungeonItemSpawn.hpp"
#include "records/master/battle.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

using Item = MstDungeonItemEnum;
using Sound = SeMap::BundleCue;

// Invisibility is set to a fixed time, while hourglasses add up: two in a row hold the clock for
// twice ItemStopTime, less what has run off in between. Callers rely on the empty string for kinds
// that do nothing here.
std::string DungeonSystemEscape::UseItem(Item item)
{
    using enum MstMessageTypeEnum;
    const auto core = DungeonCore::Instance();
    switch (item)
    {
    case Item::JadeFeather: return Message::Get(UpgradeDashMsg); // it counts for the next run
    case Item::Invisible:
        core->PlayerActor->SetInvisibleTime(InvisibleTime);
        return Message::Get(InivisibleTimeMsg, {int64_t(InvisibleTime)});
    case Item::Hourglass:
        _race.AddItemStopTime(ItemStopTime);
        core->UpdateDispEscapeStopTime(_race.GetItemStopTime());
        return Message::Get(ItemStopTimeMsg, {int64_t(ItemStopTime)});
    case Item::HealPotion:
        RecoverParty();
        Run(core->PlayerActor->PlayEffect(MstDungeonCharaCommonVfxTypeEnum::Recover, true));
        return Message::Get(HealAnOverDriveUpMsg);
    default: return {};
    }
}

// Some of what they have lost, and some of a Second Wind.
void DungeonSystemEscape::RecoverParty()
{
    constexpr int64_t HealRate = 2500; // of all hit points, per ten thousand
    constexpr float OverDriveRate = 0.25f;
    const auto core = DungeonCore::Instance();
    // 2500 of 10000 is a quarter of all hit points.
    core->RecoverAllUnit(HealRate);
    const auto most = int32_t(GetSystemParam(Master(), MstBattleSystemTypeEnum::MaxOverDrive));
    // Members without hit points get no gauge. The others gain a quarter of the maximum, capped at
    // it: with a maximum of 1000, 300 becomes 550 and 900 becomes 1000.
    for (const auto& [position, unit] : _dungeonInfo.PartyData->Units)
        if (unit && unit->Status && unit->Status->Hp > 0)
            unit->Status->OverDrivePoint =
                std::min(most, unit->Status->OverDrivePoint + int32_t(float(most) * OverDriveRate));
    // The changed values are in the party data only, so status and party display are refreshed
    // from it last.
    SetCharaStatus(*_dungeonInfo.PartyData, false);
    core->UpdateDungeonPartyInfo(*_dungeonInfo.PartyData, _dungeonInfo.SystemMode);
}

// ---- that lie about

bool DungeonSystemEscape::OnTouchDungeonItemObject(DungeonItemObject* object)
{
    // Maps the kind of the object on the ground to the item it gives. Other kinds become Invalid,
    // for which UseItem returns an empty text.
    const auto getItem = [object]
    {
        using enum MstDungeonItemKindEnum;
        switch (object->ItemKind)
        {
        case InvisibleItemBottom: return Item::Invisible;
        case HourglassBottom: return Item::Hourglass;
        case JadeFeatherBottom: return Item::JadeFeather;
        case HealtemBottom: return Item::HealPotion;
        default: return Item::Invalid;
        }
    };
    // When the base refuses the touch, nothing may be used, so its answer comes first.
    if (!RunTouches::OnTouchDungeonItemObject(object))
        return false;
    const std::string message = DungeonCore::Instance()->IsDungeonEscape() ? UseItem(getItem()) : std::string();
    // Still true: the object was taken, there is just no escape effect to announce.
    if (message.empty())
        return true;
    AudioManager::PlaySe(Sound::Se_Get_Item);
    if (auto* messages = DungeonCore::Instance()->GetAutoMessage())
        messages->ShowMessageNormal(getItem() == Item::HealPotion ? "<color=#00FFFF>" + message : message);
    return true;
}

// ---- out of chests, and from foes

void DungeonSystemEscape::HoldTreasure(int32_t symbolNo)
{
    // The base handles the chest first; the log entry then notes its symbol number as a check
    // point.
    RunTouches::HoldTreasure(symbolNo);
    DungeonCore::Instance()->AddDungeonCheckLog(DungeonCheckLog::CheckPointTypeEnum::Treasure, symbolNo);
}

// Dungeon items are used up on the spot and bring their own message. Event items are not announced
// here, while a draw without an item model still gets the general treasure message.
void DungeonSystemEscape::TellItem(const TreasureData& drawn)
{
    const auto& item = drawn.TreasureItemModel;
    if (item && item->ItemType == MstItemTypeEnum::DungeonItem)
        return GetEscapeDungeonItem(item);
    auto* messages = DungeonCore::Instance()->GetAutoMessage();
    if (messages && (!item || item->ItemType != MstItemTypeEnum::EventItem))
        messages->ShowMessageGetWeapon(
            Message::Get(MstMessageTypeEnum::MsgGetItem, {Message::Get(MstMessageTypeEnum::Treasure)}),
            GetItemModelId(&drawn));
}

// Uses the item and tells of it, for chests and fights alike. Without an effect the general
// treasure text appears and no sound is played. A feather gets the plain pick-up sound and no
// colour tag, unlike the items that work at once.
void DungeonSystemEscape::GetEscapeDungeonItem(const Ref<ItemModel>& item)
{
    const Item kind = Item(item->ItemId);
    std::string message = UseItem(kind);
    if (message.empty())
        message = Message::Get(MstMessageTypeEnum::MsgGetItem, {Message::Get(MstMessageTypeEnum::Treasure)});
    else if (kind == Item::JadeFeather)
        AudioManager::PlaySe(Sound::Se_Get_Item);
    else
    {
        AudioManager::PlaySe(kind == Item::HealPotion ? Sound::Se_Heal_Full : Sound::Se_Escape_Skill);
        message = DungeonCore::Instance()->GetEscapeMessageColorTag("Item") + message;
    }
    // The effect has already taken place, so a missing message list costs only the notice.
    if (auto* messages = DungeonCore::Instance()->GetAutoMessage())
        messages->ShowMessageGetItem(message, item);
}

} // namespace App
