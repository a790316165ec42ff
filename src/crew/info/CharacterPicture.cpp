/*
 * Shows a unit's picture, living or still, and the king sign of the player's own. Show first
 * clears what an earlier call left, then loads one of the two kinds and waits for it;
 * OnLivingLoaded makes the living figure out of the loaded result.
 */
#include "crew/info/CharacterPicture.hpp"

#include "engine/ComponentClass.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharacterPicture)

Routine CharacterPicture::Show(Ref<ClientPartyUnitData> unit, bool isStill)
{
    const auto style = unit ? unit->Style : nullptr;
    const bool isAlive = style && style->ImageId > 0 && !isStill;
    UIUtil::SetDisplay(_kingSign, false);
    UIUtil::SetDisplay(_characterImage, false);
    if (_spineObj)
        _spineObj->Destroy();
    // Comes after Destroy, since the figure was made from what this load holds.
    _spineLoadInfo.Unload();
    _signLoadInfo.Unload();
    if (isAlive)
    {
        SpineManager::LoadSpineByImageId(
            style->ImageId, SpineManager::Type::Normal, _spineLoadInfo, {this, &CharacterPicture::OnLivingLoaded});
        co_yield SpineManager::WaitForLoading(_spineLoadInfo);
        // OnLivingLoaded leaves the figure inactive, so it appears here once loading is over.
        UIUtil::SetDisplay(_spineObj, true);
    }
    else if (style)
    {
        SpriteManager::SetStyleKneeUp(_characterImage, style->StyleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
        if (_loadInfo.LoadState)
            co_yield _loadInfo.LoadState;
        UIUtil::SetDisplay(_characterImage, true);
    }
    if (style && unit->IsOwner() && style->KingSignCnt > 0)
    {
        // Counts above 3 show as 3: a KingSignCnt of 5 gives level 3.
        const int level = int(std::min<int64_t>(style->KingSignCnt, 3));
        // Not waited for: Show may end before the sign arrives and the callback displays it.
        _signLoadInfo.LoadState = SpriteManager::GetStyleKingSign(style->StyleId, style->ImageId,
            {this, [this, level](const Ref<const Picture>& sign)
                {
                    UIUtil::SetDisplay(_kingSign, bool(sign));
                    if (sign)
                        _kingSign->Initialize(sign, level);
                }});
    }
}

void CharacterPicture::OnLivingLoaded(const SpineManager::Load& load)
{
    if (!load || !load->Result())
        return;
    _spineObj = Instantiate(load->Result(), _living);
    _spineObj->SetActive(false);
}

} // namespace App
