#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "hub/party/CharacterParameter.hpp"

namespace App
{

// What somebody is capable of in one respect, and how other gear would change it.
class CharacterEditParamText final : public QelComponent
{
public:
    void Initialize(
        MstCharaStatusTypeEnum statusType, const CharacterParameter* parameter, const CharacterParameter* newParameter);
    void SetDifference(int64_t difference);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_text, _value, _diffText, _diffImage)); }

    Handle<Label> _text, _value, _diffText;
    Handle<Image> _diffImage; // points to the right
};

} // namespace App
