#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/keyword_names.hpp"
#include "records/user/progress_names.hpp"
#include "ui/AppButton.hpp"
#include "ui/BackKey.hpp"
#include "ui/QelUIRubyText.hpp"

namespace App
{

// Explains a word as the player has it: what it means, and whose it is. One that has become somebody's has two pages,
// of which the other one tells what it was before.
class KeywordInfoWindow final : public QelComponent
{
public:
    void Initialize(const Ref<const KeywordData>& keyword, Callback<void()> onClose);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override { _backKey.Push(this, {this, &KeywordInfoWindow::OnTapClose}); }
    void WhenDisabled() override { _backKey.Pop(this); }
    void ShowPage(int32_t level);
    void ShowSpeaker(const MstKeywordElementRecord* element);
    bool IsKeyCharacterSpeaking(const MstKeywordElementRecord* element) const;
    std::string GetKnownWord(int32_t level) const;
    Colour GetRouteColour() const;
    void PlaceSquare() const;
    void OnTapClose();
    void OnTapBackPage();
    void OnTapNextPage();
    Routine Turn(int32_t level, std::string clip);

    Handle<QelUIRubyText> _titleRubyText;
    Handle<Label> _infoText;
    Handle<AppButton> _closeButton;
    Handle<SceneObject> _evolutionLine; // from what it was to what it is
    Handle<AppButton> _buttonBefore, _buttonAfter;
    Handle<Label> _evolutionBeforeText, _evolutionAfterText; // on these
    Handle<SceneObject> _beforeSquare; // stands before the first one
    Handle<SceneObject> _selectBefore, _selectAfter; // whose page is shown
    Colour _destinyWordNormal, _destinyWordA, _destinyWordB;
    Handle<ClipPlayer> _pageAnimation; // "Next" and "Back"
    Handle<Image> _speakerStyleTexture, _emblemImage; // the emblem where nobody said it
    Handle<SceneObject> _keyCharaIcon, _anotherIcon; // the speaker asks the Question; the word is for the other route

    Ref<const MstKeywordRecord> _keyword;
    int32_t _level = 0; // the player's
    bool _isTurning = false;
    Callback<void()> _callback;
    SpriteManager::LoadInfo _loadInfo;
    BackKeyUtil _backKey;
};

} // namespace App
