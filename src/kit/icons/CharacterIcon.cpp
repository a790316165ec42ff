/*
 * Loads and shows a face, either of a style or of a character, and reports taps on it. Both public
 * initializers end in one private Initialize, which stores the ids and requests the load; Load
 * then picks the sprite and WhenLoaded shows it and marks it finished. A style id, if there is
 * one, decides the picture, while the character id is still kept for callers.
 */
#include "kit/icons/CharacterIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharacterIcon)

void CharacterIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_icon));
    fields.BindOptional(NAMED(_button, _uiDecorator));
}

void CharacterIcon::WhenCreated()
{
    UIUtil::AddListener(_button, {this, &CharacterIcon::OnTap});
    // This override replaces the base class's method, so the base has to be called for its own
    // setup to happen.
    LoadingIcon::WhenCreated();
}

void CharacterIcon::InitializeByStyleId(const Handle<SceneObject>& parent, int64_t styleId, bool autoDisplay)
{
    // For an unknown style the character id becomes 0, but the style id is still the one
    // requested.
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    Initialize(parent, styleId, FieldOf(style, &MstPlayerStyleRecord::CharaId), autoDisplay);
}

void CharacterIcon::InitializeByCharaId(const Handle<SceneObject>& parent, int64_t charaId, bool autoDisplay)
{
    Initialize(parent, 0, charaId, autoDisplay);
}

void CharacterIcon::Initialize(const Handle<SceneObject>& parent, int64_t styleId, int64_t charaId, bool autoDisplay)
{
    _parent = parent;
    _styleId = styleId;
    _charaId = charaId;
    _autoDisplay = autoDisplay;
    // Load ignores its argument and reads the stored ids, so these must be set before the request.
    Request(styleId ? styleId : charaId);
    // A caller who wants taps has to call SetButton(true) after each initialization.
    SetButton(false);
    _isInit = true;
}

void CharacterIcon::Load(int64_t)
{
    if (!_icon || (_styleId < 1 && _charaId < 1))
        return;
    if (_styleId >= 1)
        SpriteManager::SetStyleFace(_icon, _styleId, _loadInfo, _autoDisplay);
    else
        SpriteManager::SetCharaFace(_icon, _charaId, _loadInfo, _autoDisplay);
}

void CharacterIcon::WhenLoaded()
{
    // Without a load state the icon is neither shown nor marked as finished.
    if (!_loadInfo.LoadState)
        return;
    UIUtil::SetDisplay(_icon, _autoDisplay);
    _isLoadFinished = true;
}

void CharacterIcon::UnloadIcon()
{
    // The image lets go of the picture before the load is given up, so it doesn't hold on to a
    // sprite that is being unloaded.
    _icon->SetPicture(nullptr);
    UIUtil::SetDisplay(_icon, false);
    _loadInfo.Unload();
}

void CharacterIcon::OnTap()
{
    // The parent is needed even when a callback is set: without one the tap ends here.
    if (!IsIdle() || !_parent)
        return;
    if (OnTapCallback)
        OnTapCallback(this);
    else
        _parent->Send(&IEventSystemCharacterIcon::OnTapIcon, this);
}

void CharacterIcon::SetButton(bool onOff)
{
    UIUtil::SetButtonInteractable(_button, onOff);
    if (_icon)
        _icon->IsTouchable = onOff;
}

void CharacterIcon::SetScale(float x, float y) { GetTransform()->SetLocalScale({x, y, 1}); }
void CharacterIcon::SetColor(Colour colour) { UIUtil::SetColor(_icon, colour); }
void CharacterIcon::SetIconDisplay(bool onOff) { UIUtil::SetDisplay(_icon, onOff); }

void CharacterIcon::SetSaturateStrength(float strength)
{
    if (_uiDecorator)
        _uiDecorator->Saturate(strength);
}

} // namespace App
