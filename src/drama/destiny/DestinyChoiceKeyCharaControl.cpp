/*
 * Shows one speaker as a picture, a message and, where there is a root for it, a portrait from a
 * prefab that is loaded meanwhile. SetChara lets go of the former speaker and requests the new
 * one. BuildPortrait is tried both when the load ends and when the component is enabled, and the
 * later of the two succeeds.
 */
#include "drama/destiny/DestinyChoiceKeyCharaControl.hpp"

#include "engine/Tween.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceKeyCharaControl)

void DestinyChoiceKeyCharaControl::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_charaRoot, _charaEffectImages, _message));
}

void DestinyChoiceKeyCharaControl::Initialize()
{
    Release();
    SetPicture(nullptr);
    DestinyChoiceText::Set(_message, "");
}

void DestinyChoiceKeyCharaControl::SetChara(
    const DestinyChoicePlayParameter::KeyCharaSetting& chara, const Ref<const Picture>& picture)
{
    // The former portrait and prefab must go before their handles are overwritten below.
    Release();
    _offsetY = chara.Offset;
    if (_charaRoot && chara.CharaId > 0)
        _dramaChara = DramaCharaManager::Instance()->GetDramaChara(
            chara.BodyId, {chara.FaceId}, {this, &DestinyChoiceKeyCharaControl::OnLoaded});
    SetPicture(picture);
    DestinyChoiceText::Set(_message, DestinyChoiceText::Prepare(chara.Message));
}

// As soon as it is loaded and its place is shown: a hidden one can't be made visible.
void DestinyChoiceKeyCharaControl::BuildPortrait()
{
    if (_charaObj || !_dramaChara || !_dramaChara->IsLoaded() || !GetSceneObject()->IsActiveInTree())
        return;
    _charaObj = _dramaChara->Build(_dramaChara->FaceIds().front(), _charaRoot);
    if (_charaObj)
        _charaObj->SetVisible(true);
}

void DestinyChoiceKeyCharaControl::SetPicture(const Ref<const Picture>& picture)
{
    for (const auto& image : _charaEffectImages)
    {
        image->SetPicture(picture);
        UIUtil::SetDisplay(image, picture != nullptr);
    }
}

// The images travel twice as far as the portrait: an offset of 30 brings the portrait to 30 and
// the images to 60.
void DestinyChoiceKeyCharaControl::SetOffsetY()
{
    constexpr float duration = 0.5f; // seconds
    if (_charaObj)
        Tween::Move(_charaObj->GetSceneObject(), {_charaObj->GetRect()->AnchoredPosition.X, _offsetY, 0}, duration,
            {.Way = Ease::Linear});
    for (const auto& image : _charaEffectImages)
    {
        const Vector2 at = image->GetRect()->AnchoredPosition;
        Tween::Move(image->GetSceneObject(), {at.X, 2 * _offsetY, 0}, duration, {.Way = Ease::Linear});
    }
}

// Subtracts instead of setting, so it belongs after a finished SetOffsetY: 30 and 60 both return
// to 0. A second call would go on to -30 and -60.
void DestinyChoiceKeyCharaControl::ResetOffsetY()
{
    if (_charaObj)
        _charaObj->GetRect()->AnchoredPosition.Y -= _offsetY;
    for (const auto& image : _charaEffectImages)
        image->GetRect()->AnchoredPosition.Y -= 2 * _offsetY;
}

// The fields are emptied as they are read, so a repeated call finds nothing to do. The portrait
// goes before the prefab it was built from.
void DestinyChoiceKeyCharaControl::Release()
{
    if (const auto portrait = std::exchange(_charaObj, nullptr))
        portrait->GetSceneObject()->Destroy();
    if (const auto chara = std::exchange(_dramaChara, nullptr))
        chara->Release();
}

} // namespace App
