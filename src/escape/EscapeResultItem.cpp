/*
 * Shows what one escape brought by setting the data from before it against the hub's data of now:
 * feathers, the speed and stamina they give, and crystals split by source. Play fills the texts
 * and icons first and only then displays the object, so no old numbers are seen. Feathers found
 * and crystals gained are now minus before, never below nought.
 */
#include "escape/EscapeResultItem.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "hub/party/PartyStore.hpp"
#include "records/master/event.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EscapeResultItem)

void EscapeResultItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_anim, _textLayer, _textGetFeatherNum, _textGetFeatherGlow, _speed, _stamina, _preBootsIcon,
        _newBootsIcon, _preStaminaText, _newStaminaText, _staminaMax, _grownColor, _sameColor));
    fields.Bind(NAMED(_textGetFeatherAnimation, _textGetCrystalAnimation, _textGetCrystalNum, _textDungeonCrystalNum,
        _textTimeBonusCrystalNum, _textTotalCrystalNum, _spiritBonusRoot, _spiritBonusRate));
}

Routine EscapeResultItem::Play(EscapeResultStartData setting)
{
    const EscapeResultData& result = *setting.Result;
    ShowLayer(result);
    ShowFeathers(setting.PreEscapeData, Hub<EscapeEvents>()->GetEscapeData(result.EventId, result.DungeonId));
    ShowCrystals(result, setting.PreEventItemNum);
    UIUtil::SetDisplay(this, true); // and the numbers count up
    return UIUtil::WaitForPlayAnimation(_anim, "Default");
}

void EscapeResultItem::ShowLayer(const EscapeResultData& result)
{
    const MasterdataAccessor& master = Master();
    const auto course =
        GetEscapeDungeonByDungeonId(master.Get<MstEscapeRecord>().Get(result.EventId), master, result.DungeonId);
    const auto level = FieldOf(course, &MstEscapeDungeonSetRecord::Level);
    // Surface is the fallback: a level that is neither deep nor middle reads as surface.
    UIUtil::SetText(_textLayer,
        Message::Get(level == MstEscapeLayerTypeEnum::DeepLayer ? MstMessageTypeEnum::EscapeDeep
                : level == MstEscapeLayerTypeEnum::MiddleLayer  ? MstMessageTypeEnum::EscapeMiddle
                                                                : MstMessageTypeEnum::EscapeSurface));
}

// ---- feathers

void EscapeResultItem::Gain::Show(int64_t before, int64_t now, bool isMax) const
{
    // The top is told only when nothing grew. The escape that lifts the speed from 2 to 3 still
    // shows that change with its arrow; the next one, 3 to 3, shows MaxInfo.
    const bool isTop = isMax && before >= now;
    UIUtil::SetDisplay(UpArrow, before < now);
    UIUtil::SetDisplay(NextInfo, !isTop);
    UIUtil::SetDisplay(MaxInfo, isTop);
}

void EscapeResultItem::ShowFeathers(const EscapeData* before, const EscapeData* now)
{
    constexpr int64_t LastStep = 3;
    const auto feathersOf = [](const EscapeData* data) { return FieldOf(data, &EscapeData::DashCount); };
    // DashCount is a running total, so the difference is what this escape added: 7 before and 9
    // now give 2.
    const int64_t found = std::max<int64_t>(feathersOf(now) - feathersOf(before), 0);
    _textGetFeatherNum->Set(found, true);
    UIUtil::SetDisplay(_textGetFeatherGlow, found > 0);
    _textGetFeatherAnimation->SetEnabled(found > 0);

    const auto showStep = [](const std::vector<Handle<EscapeBootsIcon>>& icons, const EscapeData* data)
    {
        // Icons below the step are lit and the others put out, so step 2 with three icons gives
        // on, on, off. The step is returned so that the icons and the arrow rest on the same
        // value.
        const int64_t step = EscapeEvents::GetEscapeDungeonSpeedBonusStep(data);
        for (size_t i = 0; i < icons.size(); ++i)
            icons[i]->Initialize(int64_t(i) < step ? EscapeBootsType::On : EscapeBootsType::Off);
        return step;
    };
    const int64_t stepBefore = showStep(_preBootsIcon, before), step = showStep(_newBootsIcon, now);
    // Speed is full from LastStep on, by the constant above, while for stamina EscapeEvents is
    // asked.
    _speed.Show(stepBefore, step, step >= LastStep);

    const auto events = Hub<EscapeEvents>();
    const int64_t staminaBefore = events->GetEscapeDungeonStaminaBonus(before, false),
                  stamina = events->GetEscapeDungeonStaminaBonus(now, false);
    _preStaminaText->SetText(std::to_string(staminaBefore));
    _newStaminaText->SetText(std::to_string(stamina));
    UIUtil::SetColor(_newStaminaText->Get<Label>(), staminaBefore < stamina ? _grownColor : _sameColor);
    const bool isMax = EscapeEvents::IsEscapeDungeonStaminaMax(now);
    UIUtil::SetDisplay(_staminaMax, isMax);
    _stamina.Show(staminaBefore, stamina, isMax);
}

// ---- crystals

int64_t EscapeResultItem::GetTimeBonus(int64_t gained, int64_t found, int64_t bonus)
{
    // Takes the bonus off again to find what came without it. With 30 found, 20 for time and a
    // bonus of 115, 50 became 57.5, rounded up to 58; 5800 / 115 is cut to 50, and less 30 that
    // leaves 20. Multiplying first matters, as 58 / 115 alone would be 0. The bonus is a divisor
    // and must not be 0.
    return gained * 100 / bonus - found; // what the Glims add was rounded up
}

void EscapeResultItem::ShowCrystals(const EscapeResultData& result, int64_t before)
{
    constexpr int64_t NoBonus = 100; // per cent
    const auto events = Hub<EscapeEvents>();
    int64_t found = 0;
    for (const auto& item : result.GetItemModels())
        if (IsEventItem(item, MstEventTypeEnum::Escape))
            found += item->ItemCount;
    // The hub's total already contains this escape, so the caller has to bring the count from
    // before it: 1200 then and 1258 now make 58 gained.
    const int64_t total = events->GetEscapeEventItemNum(result.EventId), gained = std::max<int64_t>(total - before, 0);
    const int64_t bonus = events->GetEscapeSpiritBonusSum(result.EventId, PartyStore::GetCurrentPartyNo(), false).first;
    // A bonus of 100 changes nothing and hides its root; 115 is shown, and written as 1.15.
    UIUtil::SetDisplay(_spiritBonusRoot, bonus > NoBonus);
    _spiritBonusRate->SetText(Format("{0:F2}", {float(bonus) / NoBonus}));
    // If the total rose by less than was found, the two sources cannot add up to it, and their
    // texts are left as they stand. The total and the gain are written all the same.
    if (gained >= found)
    {
        UIUtil::SetText(_textDungeonCrystalNum, std::to_string(found));
        UIUtil::SetText(_textTimeBonusCrystalNum, std::to_string(GetTimeBonus(gained, found, bonus)));
    }
    UIUtil::SetText(_textTotalCrystalNum, StringExtensions::WithComma(total));
    _textGetCrystalNum->Set(gained, true);
    _textGetCrystalAnimation->SetEnabled(gained > 0);
}

} // namespace App
