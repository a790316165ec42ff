/*
 * Fills the panel that compares one kind of proof before and after a gift: the texts and the
 * picture come from the kind's master row, and the earlier figures are worked out backwards from
 * the later ones that the caller passes.
 */
#include "kit/rescue/RescueProofAddParam.hpp"

#include "base/Format.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FixedValueInt64.hpp"
#include "records/master/rescue.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RescueProofAddParam)

void RescueProofAddParam::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textProofTitle, _textProofEffect, _textProofNumBefore, _textProofNumAfter, _textEffectParam,
        _textEffecPercentBefore, _textEffecPercentAfter, _imgProofType, _spriteContainer));
}

void RescueProofAddParam::Setup(const RescueItemModel& item, int64_t currentPercent, int32_t currentProofNum)
{
    const auto row = Master().Get<MstRescueItemRecord>().Get(item.RescueItemId);
    if (!row)
        return;
    const auto after = FixedValueInt64::OfHundredths(currentPercent);
    // PercentSum is what this gift added, so taking it off gives the earlier sum: 250 hundredths
    // now with 50 from the item make 2.5 after and 2 before.
    const auto before = after - FixedValueInt64::OfHundredths(item.PercentSum);
    UIUtil::SetText(_textProofTitle, row->Title);
    UIUtil::SetText(_textProofEffect, Format(row->Info, {after.ToStringOmissionZero()}));
    UIUtil::SetText(_textEffectParam, row->InfoParam);
    UIUtil::SetText(_textEffecPercentBefore, before.ToStringOmissionZero());
    UIUtil::SetText(_textEffecPercentAfter, after.ToStringOmissionZero());
    // A gift counts as one proof: with 5 now, it was 4.
    UIUtil::SetText(_textProofNumBefore, std::to_string(currentProofNum - 1));
    UIUtil::SetText(_textProofNumAfter, std::to_string(currentProofNum));
    _imgProofType->Picture = _spriteContainer->GetSprite(row->SpriteName);
}

} // namespace App
