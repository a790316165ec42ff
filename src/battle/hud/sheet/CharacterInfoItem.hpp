#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Something about a fighter that a tap says more of.
class CharacterInfoItem : public QelComponent
{
public:
    Callback<void(std::string, Vector3)> OnClickAction; // what it says, and where in the world

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetTurn(int64_t turn, bool isShown);

    std::string _text;

private:
    void OnClick() { OnClickAction(_text, _nullTextInfo->GetTransform()->Position()); }

    Handle<AppButton> _button;
    Handle<SceneObject> _nullTextInfo, _nullTurn;
    Handle<Label> _textTurn; // that are left of it
};

} // namespace App
