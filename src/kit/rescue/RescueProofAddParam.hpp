#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "records/user/rescue.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// What a crew has just given, with all of its kind before and after: rescue/RescueProofAddParam.json
class RescueProofAddParam final : public QelComponent
{
public:
    // Both sums are those afterwards; the percentage is in hundredths.
    void Setup(const RescueItemModel& item, int64_t currentPercent, int32_t currentProofNum);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _textProofTitle, _textProofEffect, _textProofNumBefore, _textProofNumAfter;
    Handle<Label> _textEffectParam, _textEffecPercentBefore, _textEffecPercentAfter;
    Handle<Image> _imgProofType;
    Handle<SpriteContainer> _spriteContainer;
};

} // namespace App
