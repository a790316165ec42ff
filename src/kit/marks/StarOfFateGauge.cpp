/*
 * Shows how many pieces a style has against how many it needs, as text and as a gauge, with a
 * second gauge for partial breaks. Initialize fills the main part and SetGaugePartRarityBreak the
 * other. WhenCreated switches the partial display off, so it appears only after a call that
 * enables it.
 */
#include "kit/marks/StarOfFateGauge.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StarOfFateGauge)

void StarOfFateGauge::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_starOfFateIcon, _haveNumText, _needNumText, _gauge));
    fields.BindOptional(NAMED(_styleCharaNameText, _partialGauge, _gaugeMaxInfo, _gaugePartRarityBreak));
}

void StarOfFateGauge::Initialize(int64_t styleId, int64_t haveNum, int64_t needNum)
{
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    // Leaves all texts and gauges as they were when the style is missing or has no character.
    if (!style || style->CharaId == 0)
        return;
    _starOfFateIcon->Initialize(GetSceneObject(), styleId);
    UIUtil::SetText(
        _styleCharaNameText, Message::Get(MstMessageTypeEnum::StyleStarOfFate, {GetStyleAndCharaName(style)}));
    UIUtil::SetText(_haveNumText, std::to_string(haveNum));
    UIUtil::SetText(_needNumText, "/" + std::to_string(needNum));
    const bool isEnough = haveNum >= needNum;
    // The test for enough also keeps a need of 0 away from the division: 0 of 0 gives a full
    // gauge, 30 of 60 gives 0.5.
    UIUtil::SetGaugeValue(_gauge, isEnough ? 1 : float(haveNum) / float(needNum));
    UIUtil::SetDisplay(_gaugeMaxInfo, isEnough);
}

void StarOfFateGauge::SetGaugePartRarityBreak(bool enable, int64_t partRarityBreakCnt)
{
    UIUtil::SetDisplay(_gaugePartRarityBreak, enable);
    // The partial gauge needs at least one part paid, while the frame around it follows enable
    // alone.
    UIUtil::SetDisplay(_partialGauge, enable && partRarityBreakCnt > 0);
    UIUtil::SetGaugeValue(_partialGauge, float(partRarityBreakCnt) / float(PartsOfRarityBreak));
}

} // namespace App
