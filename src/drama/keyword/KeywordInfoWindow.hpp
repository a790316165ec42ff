#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"
#include "records/Forward.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"
#include "ui/QelUIRubyText.hpp"

namespace App
{

// Explains a word as the player has it: what it means, and whose it is.
class KeywordInfoWindow final : public QelComponent
{
public:
    void Initialize(const Ref<const KeywordData>& keyword, Callback<void()> onClose);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override { _backKey.Push(this, {this, &KeywordInfoWindow::OnTapClose}); }
    void WhenDisabled() override { _backKey.Pop(this); }
    void ShowSpeaker(const MstKeywordElementRecord* element);
    void OnTapClose() { _callback(); }

    Handle<QelUIRubyText> _titleRubyText;
    Handle<Label> _infoText;
    Handle<AppButton> _closeButton;
    Handle<Image> _speakerStyleTexture, _emblemImage; // the emblem where nobody said it

    Callback<void()> _callback;
    SpriteManager::LoadInfo _loadInfo;
    BackKeyUtil _backKey;
};

} // namespace App
