#pragma once
#include "core/QelComponent.hpp"
#include "data/queries/battle/StatusParam.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// What somebody is capable of in one respect: crew/ParamShort.json. What is not as it was meant to be compared with
// takes another colour.
class CharacterInfoParamText final : public QelComponent
{
public:
    // Nobody to compare with: as it always is. Of nobody the value is empty.
    void Initialize(MstCharaStatusTypeEnum type, const StatusParam* param, const StatusParam* baseParam);
    void Initialize(MstCharaStatusTypeEnum type, int64_t value); // any number, in the colour that it has
    void SetColor(Colour color);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _text, _value, _percent;
};

} // namespace App
