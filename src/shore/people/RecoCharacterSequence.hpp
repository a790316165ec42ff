#pragma once
#include "dialogs/Screen.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"
#include "growth/styles/StyleSelectList.hpp"

namespace App
{

// Everybody who has stayed on the Quiet Shore, in all their coats, and who could still have come.
class RecoCharacterSequence final : public Screen
{
private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void OnTapBack() override;
    bool IsIdle() const override { return Screen::IsIdle() && _styleSelectList->IsIdle(); }

    Routine Begin();
    Routine ShowCharaInfo(Ref<PlayerStyleData> style);

    Handle<Canvas> _canvas;
    Handle<AppButton> _backButton;
    Handle<StyleSelectList> _styleSelectList;
    Ref<const Template> _charaInfo;
};

} // namespace App
