/*
 * Shows a spirit's face and, from two copies up, their number. Initialize decides what is visible
 * and requests the id, and Load asks for the sprite that belongs to it.
 */
#include "kit/icons/SpiritIcon.hpp"

#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritIcon)

void SpiritIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_iconImage));
    fields.BindOptional(NAMED(_objNumBase, _textNum));
}

void SpiritIcon::WhenCreated()
{
    // Initialize may have run before this, and hiding the base now would take away a number that
    // it has already shown.
    if (!_isInit)
        UIUtil::SetDisplay(_objNumBase, false);
    LoadingIcon::WhenCreated();
}

void SpiritIcon::Initialize(const SpiritData* spirit) { Initialize(spirit ? spirit->SpiritId : 0, false, 0); }

void SpiritIcon::Initialize(int64_t spiritId, bool dispNum, int64_t num)
{
    // With dispNum set, three copies show "3"; a single copy or an id below 1 shows no number.
    const bool isNum = spiritId >= 1 && dispNum && num >= 2;
    UIUtil::SetDisplay(_iconImage->GetSceneObject(), spiritId >= 1);
    UIUtil::SetDisplay(_objNumBase, isNum);
    if (isNum)
        UIUtil::SetText(_textNum, std::to_string(num));
    if (spiritId >= 1)
        Request(spiritId);
    _isInit = true;
    Restart();
}

void SpiritIcon::Load(int64_t spiritId) { SpriteManager::SetSpiritFace(_iconImage, spiritId, _loadInfo); }

} // namespace App
