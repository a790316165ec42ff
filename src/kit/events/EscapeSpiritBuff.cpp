/*
 * Shows the spirit that helps on an escape and how much the party gains from it, as a small panel
 * and as a full explanation. Both take the event's first spirit bonus from the master data when
 * set up, then let ShowBonus write the party's sums. UpdateSpiritBuff can be called alone when the
 * party changes, but needs the event id that the setup stored.
 */
#include "kit/events/EscapeSpiritBuff.hpp"

#include "core/Message.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/spirit.hpp"

namespace App
{

HOVRA_COMPONENT(EscapeBuffInfo)
HOVRA_COMPONENT(EscapeComInfoSpiritBuff)

namespace
{

Ref<const MstEscapeSpiritBonusRecord> GetFirstBonus(int64_t eventId)
{
    return GetEscapeSpiritBonusFirst(Master().Get<MstEscapeRecord>().Get(eventId), Master());
}

void ShowBonus(int64_t eventId, int32_t partyNo, CombineText* staminaText, CombineText* itemText)
{
    const auto [items, stamina] = Hub<EscapeEvents>()->GetEscapeSpiritBonusSum(eventId, partyNo, false);
    staminaText->SetText(std::to_string(stamina));
    // The sum is in hundredths, so 150 is written as 1.50. Dividing as float keeps the fraction.
    itemText->SetText(Format("{0:F2}", {float(items) / 100}), true, false);
}

} // namespace

// ---- in the foot of the event

void EscapeBuffInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_combineTextStamina, _combineTextItem, _spiritLimitBreakCount, _objNone, _objBase, _spiritIcon,
        _rarity, _bootsIcon, _infoButton));
}

void EscapeBuffInfo::WhenCreated()
{
    UIUtil::AddListener(_infoButton, {this, [this] { _callback(); }});
}

void EscapeBuffInfo::Setup(int64_t eventId, const Callback<void()>& callback)
{
    _eventId = eventId;
    _callback = callback;
    const auto bonus = GetFirstBonus(eventId);
    _buffSpirit = bonus ? Master().Get<MstSpiritRecord>().Get(bonus->SpiritId) : nullptr;
    UIUtil::SetDisplay(_spiritIcon, bool(bonus));
    if (_buffSpirit)
    {
        _spiritIcon->Initialize(_buffSpirit->Id, false, 1);
        _rarity->Initialize(int64_t(_buffSpirit->RarityId), int64_t(_buffSpirit->RarityId));
    }
    // Comes last because it reads the event id and the spirit stored above.
    UpdateSpiritBuff(PartyStore::GetCurrentPartyNo());
}

void EscapeBuffInfo::UpdateSpiritBuff(int32_t partyNo)
{
    UIUtil::SetDisplay(_objBase, bool(_buffSpirit));
    _bootsIcon->Initialize(EscapeBootsType::Default);
    if (!_buffSpirit)
        return;
    const auto party = Hub<PartyStore>()->GetPartyData(partyNo);
    // A missing party counts as not equipped, and the lookup is skipped for it.
    const bool isEquipped = party && Hub<EscapeEvents>()->IsPartyEquipSpirit(_buffSpirit->Id, party, false);
    UIUtil::SetDisplay(_objNone, !isEquipped);
    UIUtil::SetDisplay(_spiritLimitBreakCount, isEquipped);
    const int32_t count =
        isEquipped ? Hub<PartyStore>()->GetPartySpiritLimitBreakCount(_buffSpirit->Id, party, false) : 0;
    // A count of 1 or 0 gives no number; 2 and above is written out.
    _spiritLimitBreakCount->SetText(count > 1 ? std::to_string(count) : "", count > 1, false);
    ShowBonus(_eventId, partyNo, _combineTextStamina, _combineTextItem);
}

// ---- the explanation

void EscapeComInfoSpiritBuff::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_touchBlock, _combineTextStamina, _combineTextItemBonus, _infoText, _bootsIcon));
}

void EscapeComInfoSpiritBuff::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, &EscapeComInfoSpiritBuff::OnTapBack});
}

void EscapeComInfoSpiritBuff::Initialize(int64_t eventId, int32_t partyNo, const Callback<void()>& touchBlockAction)
{
    constexpr int64_t unbroken = 1; // copies of a spirit
    _touchBlockAction = touchBlockAction;
    _eventId = eventId;
    const auto bonus = GetFirstBonus(eventId);
    const auto setting = Master().Get<MstEscapeSpiritBonusSettingRecord>().Find(
        [&](const auto& row)
        {
            // No row matches without a bonus or with a setting id below 1, which leaves the text
            // below at 0.
            return bonus && bonus->BonusSettingId >= 1 && row.Id == bonus->BonusSettingId && row.LimitBreak == unbroken;
        });
    // PointUpPercent includes the basic 100, so 120 is told as a gain of 20.
    UIUtil::SetText(_infoText,
        Message::Get(MstMessageTypeEnum::EscapeSpiritBuffInfoText, {setting ? setting->PointUpPercent - 100 : 0}));
    UpdateSpiritBuff(partyNo);
    // With no bonus to explain, the tap action runs at once, after the callback is stored and the
    // texts are set; it must therefore be callable.
    if (!bonus)
        _touchBlockAction();
}

void EscapeComInfoSpiritBuff::UpdateSpiritBuff(int32_t partyNo)
{
    ShowBonus(_eventId, partyNo, _combineTextStamina, _combineTextItemBonus);
    _bootsIcon->Initialize(EscapeBootsType::Default);
}

} // namespace App
