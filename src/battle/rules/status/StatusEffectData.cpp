/*
 * Judges a single effect and puts it into words. GetRank turns its values into better, worse or
 * neither; IsUp rests on that and picks the sentence in GetDescriptionText, while
 * GetDescriptionParam supplies the subject of it.
 */
#include "battle/rules/status/StatusEffectData.hpp"

#include "core/Message.hpp"
#include "data/queries/attribution/MstAttributionEnumExtensions.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/skill/MstStatusAilmentEnumExtensions.hpp"
#include "engine/SceneObject.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

int32_t StatusEffectData::GetRank() const
{
    // The rate decides if there is one; AddValue is looked at only when the rate is zero.
    const FixedValueInt64 value = RateValue != FixedValueInt64() ? RateValue : AddValue;
    if (value == FixedValueInt64())
        return 0;
    const bool isOfAttribution = AttributionEnum != MstAttributionEnum::None
        && StatusAilmentEnum == MstStatusAilmentEnum::None && ProcTypeEnum == MstProcTypeEnum::None;
    // For a pure attribution the sign is turned round, as a value above 0 means more is taken: -20
    // gives 1 there but -1 for a parameter, and +20 the reverse.
    return isOfAttribution == (value < FixedValueInt64()) ? 1 : -1;
}

bool StatusEffectData::IsSameType(const StatusEffectData& other) const
{
    // An unset field matches nothing, otherwise two effects that both lack an attribution would
    // pass as the same type.
    const auto isSame = [](auto own, auto its) { return own != decltype(own)() && own == its; };
    return isSame(StatusType, other.StatusType) || isSame(AttributionEnum, other.AttributionEnum)
        || isSame(StatusAilmentEnum, other.StatusAilmentEnum) || isSame(ProcTypeEnum, other.ProcTypeEnum);
}

std::string StatusEffectData::GetDescriptionParam() const
{
    const std::string resistance = Message::Get(MstMessageTypeEnum::Resistance);
    std::string text;
    // The parameter stands by its bare name; the three kinds below get the word for resistance
    // after theirs.
    if (StatusType != MstCharaStatusTypeEnum::None)
        text += GetDisplayName(StatusType);
    if (AttributionEnum != MstAttributionEnum::None)
        text += GetDisplayName(AttributionEnum) + resistance;
    if (StatusAilmentEnum != MstStatusAilmentEnum::None)
        text += GetDisplayName(StatusAilmentEnum) + resistance;
    if (ProcTypeEnum != MstProcTypeEnum::None)
        text += GetDisplayName(ProcTypeEnum) + resistance;
    return text;
}

std::string StatusEffectData::GetDescriptionText() const
{
    return Message::Get(
        IsUp() ? MstMessageTypeEnum::StatusEffectUp : MstMessageTypeEnum::StatusEffectDown, {GetDescriptionParam()});
}

void StatusEffectData::DestroyVfx()
{
    if (VfxObject)
        VfxObject->Destroy();
}

} // namespace App
