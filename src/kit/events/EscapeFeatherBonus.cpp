/*
 * Shows what the feathers gathered in a cave bring: a stamina bonus and steps of running speed.
 * The dialog content resolves the cave's bonus record, writes the feather count and makes one row
 * for stamina and one for each distinct speed step; a row then works out by itself whether its
 * bonus is reached. The smaller detail view looks nothing up in the player's data and draws the
 * values it is handed. A missing course leaves a row blank.
 */
#include "kit/events/EscapeFeatherBonus.hpp"

#include "core/Message.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(EscapeBootsIcon)
HOVRA_COMPONENT(EscapeFeatherIcon)
HOVRA_COMPONENT(EscapeFeatherInfoItem)
HOVRA_COMPONENT(EscapeFeatherBonusDialogContent)
HOVRA_COMPONENT(EscapeDashBonusDetail)

namespace
{

using Caption = MstMessageTypeEnum;

constexpr int64_t NeverEnough = 999999; // feathers, for a step that isn't in the tables

Ref<const MstEscapeFeatherBonusRecord> GetBonus(const MstEscapeDungeonSetRecord* course)
{
    return course ? Master().Get<MstEscapeFeatherBonusRecord>().Get(course->FeatherBonusId) : nullptr;
}

// The speed that the crew has on a run follows the same rows.
MasterRowSet<MstEscapeFeatherStepSetRecord> GetSteps(const MstEscapeFeatherBonusRecord* bonus)
{
    // A missing bonus gives an empty set, so callers can loop over or search it without a check.
    return bonus ? Master().Get<MstEscapeFeatherStepSetRecord>().Each(bonus->SpeedUpStep)
                 : MasterRowSet<MstEscapeFeatherStepSetRecord>();
}

int64_t GetFeatherNum(int64_t eventId, const MstEscapeDungeonSetRecord& course)
{
    return FieldOf(Hub<EscapeEvents>()->GetEscapeData(eventId, course.DungeonId), &EscapeData::DashCount);
}

} // namespace

// ---- one bonus

void EscapeFeatherInfoItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_titleText, _infoText, _effectText, _boostRoot, _getRoot, _bootsIcon));
}

void EscapeFeatherInfoItem::Initialize(const Setting& setting)
{
    const auto& course = setting.DungeonSetRecord;
    _step = setting.Step;
    const bool isSpeed = course && setting.InitType == InitType::Speed;
    UIUtil::SetDisplay(_effectText, course && !isSpeed);
    UIUtil::SetDisplay(_boostRoot, isSpeed);
    UIUtil::SetDisplay(_getRoot, false);
    UIUtil::SetText(
        _titleText, course ? Message::Get(isSpeed ? Caption::EscapeSpeedBuff : Caption::EscapeStaminaBuff) : "");
    if (isSpeed)
        ShowSpeed(GetFeatherNum(setting.EventId, *course), GetBonus(course));
    else if (course)
        ShowStamina(Hub<EscapeEvents>()->GetEscapeDungeonStaminaBonus(setting.EventId, course->DungeonId, false));
    else
        UIUtil::SetText(_infoText, "");
}

void EscapeFeatherInfoItem::ShowStamina(int64_t bonus)
{
    _effectText->SetText(std::to_string(bonus));
    UIUtil::SetDisplay(_getRoot, bonus > 0);
}

void EscapeFeatherInfoItem::ShowSpeed(int64_t feathers, const MstEscapeFeatherBonusRecord* bonus)
{
    const auto steps = GetSteps(bonus);
    // Rows are matched by their Step value, not by position, so gaps or another order in the table
    // do no harm.
    const auto row = std::find_if(steps.begin(), steps.end(), [this](const auto& step) { return step.Step == _step; });
    const int64_t needed = row == steps.end() ? NeverEnough : (*row).FeatherNum;
    // Lights as many boots as the step is high: step 2 with three icons gives On, On, Off.
    for (size_t i = 0; i < _bootsIcon.size(); ++i)
        _bootsIcon[i]->Initialize(int32_t(i) < _step ? EscapeBootsType::On : EscapeBootsType::Off);
    UIUtil::SetDisplay(_getRoot, feathers >= needed);
    UIUtil::SetText(_infoText,
        feathers >= needed ? Message::Get(Caption::AlreadyGet) : Message::Get(Caption::FeatherBuffCondition, {needed}));
}

// ---- all of a cave

void EscapeFeatherBonusDialogContent::Initialize(const Setting& setting)
{
    const auto& course = setting.EscapeDungeonRecord;
    const int64_t eventId = FieldOf(setting.EscapeRecord, &MstEscapeRecord::Id);
    const auto bonus = GetBonus(course);
    // Whole feathers that still count: a limit of 50 at 5 stamina each gives 10. The lower bound
    // of 1 keeps a zero AddStaminaValue from dividing by zero.
    const int64_t useful =
        bonus ? bonus->StaminaLimit / std::max<int64_t>(bonus->AddStaminaValue, 1) : 0; // feathers up to the limit
    // Counts above the cave's maximum are cut, so 14 held with a maximum of 10 shows as 10.
    // std::clamp requires that the maximum isn't below 0.
    const int64_t held = course ? std::clamp<int64_t>(GetFeatherNum(eventId, *course), 0,
                                      EscapeEvents::GetDashCountMax(eventId, course->DungeonId))
                                : 0;
    UIUtil::SetText(_levelText, GetLevelText(course));
    UIUtil::SetText(_currentNumText, Format("{0}/{1}", {held, useful}));
    UIUtil::SetDisplay(_maxText, held >= useful);

    // The stamina row is made once and refreshed on later calls; making it again would leave two
    // in the layout.
    if (!_staminaInfoItem)
        _staminaInfoItem = Instantiate<EscapeFeatherInfoItem>(_item, _layout);
    _staminaInfoItem->Initialize({.EventId = eventId, .DungeonSetRecord = course});
    if (!_featherInfoItem.empty())
        return;
    for (const auto& step : GetSteps(bonus))
    {
        // Step 0 has no boots to light. If several table rows share a step, the first one makes
        // the item and the others are passed over.
        if (step.Step == 0 || _featherInfoItem.contains(step.Step))
            continue;
        const auto item = Instantiate<EscapeFeatherInfoItem>(_item, _layout);
        item->Initialize({.EventId = eventId,
            .DungeonSetRecord = course,
            .InitType = EscapeFeatherInfoItem::InitType::Speed,
            .Step = int32_t(step.Step)});
        _featherInfoItem[step.Step] = item;
    }
}

void EscapeDashBonusDetail::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _staminaBonusCombineText, _layerText, _staminaBonusText, _maxText, _featherIcons));
}

void EscapeDashBonusDetail::Initialize(
    int32_t layer, int64_t stamina, bool isStaminaMax, int64_t featherNum, bool isFeatherMax)
{
    constexpr Colour usual = Colour::Of(0xB2B2B2), most = Colour::Of(0xE61717);
    // Layer 3 and above is deep, 2 is middle, and anything lower, 0 included, is surface.
    UIUtil::SetText(_layerText,
        Message::Get(layer >= 3 ? Caption::EscapeDeep
                : layer == 2    ? Caption::EscapeMiddle
                                : Caption::EscapeSurface));
    UIUtil::SetDisplay(_maxText, isStaminaMax);
    UIUtil::SetColor(_staminaBonusText, isStaminaMax ? most : usual);
    _staminaBonusCombineText->SetText(std::to_string(stamina));
    // A full count turns all icons to Full whatever featherNum says. Otherwise the first ones are
    // On: 2 feathers on four icons give On, On, Off, Off. Empty slots are skipped but still take
    // up an index.
    for (size_t i = 0; i < _featherIcons.size(); ++i)
        if (_featherIcons[i])
            _featherIcons[i]->Initialize(isFeatherMax ? EscapeFeatherType::Full
                    : int64_t(i) < featherNum         ? EscapeFeatherType::On
                                                      : EscapeFeatherType::Off);
}

void EscapeDashBonusDetail::SetDisplay(bool isShown) { UIUtil::SetDisplay(_root, isShown); }

} // namespace App
