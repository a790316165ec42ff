/*
 * Shows the name and value of one status type, formatted by kind. Initialize takes the form from
 * GetForm and the number from GetValue, and compares it with a base if there is one. Types without
 * a form, or a missing param, leave the value empty while the name is still shown.
 */
#include "kit/cells/CharacterInfoParamText.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "ui/text/FontSetting.hpp"
#include "ui/UIUtil.hpp"

#include <optional>

namespace App
{

HOVRA_COMPONENT(CharacterInfoParamText)

namespace
{

enum class Form
{
    WithComma,
    Plain,
    Rate // per ten thousand, shown per cent
};

// Decides both how a type is written and whether it is shown at all: a type that isn't listed here
// gets no value in the comparing Initialize.
std::optional<Form> GetForm(MstCharaStatusTypeEnum type)
{
    switch (type)
    {
        using enum MstCharaStatusTypeEnum;
    case MaxHitPoint:
    case HitPoint:
    case Strength:
    case Vitality:
    case Agility:
    case Move:
    case Accuracy:
    case Evasion:
    case Attack:
    case Defense:
    case BattlePoint: return Form::WithComma;
    case MaxBattlePoint:
    case OverDrivePower: return Form::Plain;
    case Critical:
    case CriticalDamage:
    case Guard:
    case GuardEffect:
    case BarrierMaxRate:
    case SpellRate: return Form::Rate;
    default: return {};
    }
}

int64_t GetValue(const StatusParam& param, MstCharaStatusTypeEnum type)
{
    switch (type)
    {
    // Hit points are answered with their maximum; accuracy, evasion and battle points come from
    // their own methods instead of GetParam.
    case MstCharaStatusTypeEnum::HitPoint: return param.GetParam(MstCharaStatusTypeEnum::MaxHitPoint);
    case MstCharaStatusTypeEnum::Accuracy: return param.Accuracy();
    case MstCharaStatusTypeEnum::Evasion: return param.Evasion();
    case MstCharaStatusTypeEnum::BattlePoint: return param.BattlePoint();
    default: return param.GetParam(type);
    }
}

std::string GetText(int64_t value, Form form)
{
    // Rates lose their fraction in the integer division: 1250 becomes 12.
    return form == Form::WithComma ? StringExtensions::WithComma(value)
                                   : std::to_string(form == Form::Rate ? value / 100 : value);
}

} // namespace

void CharacterInfoParamText::Initialize(
    MstCharaStatusTypeEnum type, const StatusParam* param, const StatusParam* baseParam)
{
    const auto form = GetForm(type);
    const bool isShown = param && form;
    // The order guards the pointers: both are tested before GetValue reads through them. A
    // difference in either direction counts as a change.
    const bool isChanged = isShown && baseParam && GetValue(*param, type) != GetValue(*baseParam, type);
    UIUtil::SetText(_text,
        type == MstCharaStatusTypeEnum::BattlePoint ? Message::Get(MstMessageTypeEnum::BpRecover)
                                                    : GetDisplayName(type));
    const bool isRate = isShown && form == Form::Rate;
    // The sign is added to the text where the scene has no label of its own for it: a rate of 1250
    // reads "12%" here, or "12" beside _percent.
    UIUtil::SetText(_value, isShown ? GetText(GetValue(*param, type), *form) + (isRate && !_percent ? "%" : "") : "");
    UIUtil::SetDisplay(_percent, isRate);
    // The normal material is set as well, so that a reused line loses the mark of an earlier
    // comparison.
    for (Label* label : std::initializer_list<Label*>{_value, _percent})
        SetFontMaterial(label, isChanged ? "Status_UpMix" : "Status_Normal");
}

void CharacterInfoParamText::Initialize(MstCharaStatusTypeEnum type, int64_t value)
{
    // Goes past GetForm: no separators, no division by 100 and no per cent sign, and the font
    // material stays as it is.
    UIUtil::SetText(_text, GetDisplayName(type));
    UIUtil::SetText(_value, std::to_string(value));
    UIUtil::SetDisplay(_percent, false);
}

void CharacterInfoParamText::SetColor(Colour color) { UIUtil::SetColor(_value, color); }

void CharacterInfoParamText::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_text, _value));
    // Optional, which is why the comparing Initialize can write the sign into the value.
    fields.BindOptional(NAMED(_percent));
}

} // namespace App
