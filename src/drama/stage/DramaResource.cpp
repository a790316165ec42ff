/*
 * Ties the parts of a story's scene together: it binds them, prepares the picture and the talk
 * window before the first command, and empties everything after the last one. Two lists carry most
 * of this. AllParts names the parts that Clear cleans, and AllResources names the receivers that
 * GetResources offers to the loader and that Clear releases. The visibility methods switch the
 * controls, the people and the places separately, so that one group can go while the others stay.
 */
#include "drama/stage/DramaResource.hpp"

#include "drama/keyword/DramaBondPointUp.hpp"
#include "drama/keyword/DramaKeyword.hpp"
#include "drama/keyword/DramaKeywordChoice.hpp"
#include "drama/keyword/DramaKeywordCollect.hpp"
#include "drama/keyword/DramaKeywordUpgrade.hpp"
#include "drama/keyword/DramaNotification.hpp"
#include "drama/overlay/DramaCutIn.hpp"
#include "drama/overlay/DramaMovie.hpp"
#include "drama/overlay/DramaOptionMovie.hpp"
#include "drama/overlay/DramaOverlayEffect.hpp"
#include "drama/overlay/DramaOverlayImage.hpp"
#include "drama/overlay/DramaProps.hpp"
#include "drama/place/DramaBackground.hpp"
#include "drama/place/DramaCamera.hpp"
#include "drama/place/DramaEffect.hpp"
#include "drama/place/DramaPostProcessing.hpp"
#include "drama/portrait/DramaChara.hpp"
#include "drama/portrait/DramaCharaEffect.hpp"
#include "drama/portrait/DramaCharaIcon.hpp"
#include "drama/portrait/DramaDepthOfField.hpp"
#include "drama/portrait/DramaFaceVariant.hpp"
#include "drama/stage/DramaPosition.hpp"
#include "drama/stage/DramaResourceHolder.hpp"
#include "drama/talk/DramaChoices.hpp"
#include "drama/talk/DramaLogWindow.hpp"
#include "drama/talk/DramaNospoilersIcon.hpp"
#include "drama/talk/DramaOption.hpp"
#include "drama/talk/DramaTalk.hpp"
#include "drama/talk/DramaUI.hpp"

namespace App
{

HOVRA_COMPONENT(DramaResource)

void DramaResource::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(ScreenTap, DramaUI, DramaPosition, DramaTalk, DramaChara, DramaBackground, DramaCamera,
        DramaEffect, DramaPostProcessing, DramaChoices, DramaOverlayEffect, DramaCharaIcon, DramaMovie,
        DramaOverlayImage, DramaProps, DramaDepthOfField, DramaCutIn, DramaBondPointUp, DramaNotification, DramaOption,
        DramaOptionMovie, DramaFaceVariant, DramaKeywordCollect, DramaKeywordChoice, DramaKeywordUpgrade,
        DramaCharaEffect, DramaKeyword, DramaResourceHolder, DramaLogWindow, DramaNospoilersIcon, CharaRenderImage,
        BgRenderImage, CoverScreen));
    fields.BindOptional(NAMED(UiCamera, DefaultLight, _visibleObjs));
}

void DramaResource::Setup(bool isAdventure)
{
    // Only an adventure with a camera gets a render texture; in other cases the picture is null
    // and the image that would show it is hidden.
    const auto picture = isAdventure && DramaCamera ? DramaCamera->GeRenderTexture() : nullptr;
    UIUtil::SetDisplay(CharaRenderImage, picture != nullptr);
    if (picture && CharaRenderImage)
        CharaRenderImage->SetPicture(picture);
    if (DramaTalk)
        DramaTalk->SetupWindow();
}

// The stage covers the screen. One that is high for its width has bands above and below, so that nobody is cut off.
void DramaResource::EachFrame()
{
    constexpr float PeoplesShare = 1240.0f / 720; // how wide they stand for the stage's height
    if (!CharaRenderImage || !CharaRenderImage->IsEnabled())
        return;
    // Measured on the parent, because the image's own height is what gets set here; its own
    // rectangle would feed each frame's result into the next.
    const Rect screen = CharaRenderImage->GetSceneObject()->Parent()->GetRect()->GetRect();
    // A parent of 1280 by 720 allows 1280 / 1.722, about 743, so the height stays 720. One of 1024
    // by 768 allows only about 595, and the remaining 173 go to the bands.
    CharaRenderImage->GetRect()->SetHeight(std::min(screen.Height, screen.Width / PeoplesShare));
}

std::vector<DramaPart*> DramaResource::AllParts() const
{
    // A part must stand here for Clear to reach its Clean. DramaResourceHolder is a DramaPart as
    // well, but it doesn't override Clean, and its pictures are released through AllResources.
    std::vector<DramaPart*> parts = {DramaUI, DramaPosition, DramaTalk, DramaChara, DramaBackground, DramaCamera,
        DramaEffect, DramaPostProcessing, DramaChoices, DramaOverlayEffect, DramaCharaIcon, DramaMovie,
        DramaOverlayImage, DramaProps, DramaDepthOfField, DramaCutIn, DramaBondPointUp, DramaKeywordCollect,
        DramaKeywordChoice, DramaKeywordUpgrade};
    // Parts that aren't bound come out as null pointers, and Clear calls Clean on each entry
    // without asking.
    std::erase(parts, nullptr);
    return parts;
}

std::vector<IDramaResource*> DramaResource::AllResources() const
{
    // A receiver has to be listed here both to be offered to the loader and to be released.
    // GetResources files them by Type and keeps the first of each, so two receivers for the same
    // asset class need different types. The fields are dereferenced without a check, so all parts
    // named here must be bound before this is called.
    return {&DramaChara->Resource, &DramaBackground->BackgroundPrefabResource,
        &DramaBackground->EnvironmentPrefabResource(), &DramaCamera->InstanceResource(), &DramaEffect->Resource,
        &DramaPostProcessing->InstanceResource(), &DramaCharaIcon->Resource, &DramaOverlayImage->Resource,
        &DramaProps->Resource, &DramaCutIn->PrefabResource, &DramaCutIn->TextureResource, &DramaFaceVariant->Resource,
        &DramaCharaEffect->FaceResource, &DramaCharaEffect->BodyResource, &DramaResourceHolder->CharaImageResource,
        &DramaResourceHolder->PropsImageResource};
}

void DramaResource::Clear()
{
    // Parts go first, so that their Clean still finds the resources filled.
    for (DramaPart* part : AllParts())
        part->Clean();
    for (IDramaResource* resource : AllResources())
        resource->Release();
}

void DramaResource::SetVisible(bool visible)
{
    if (DramaUI)
        DramaUI->SetVisible(visible);
    for (const auto& object : _visibleObjs)
        UIUtil::SetDisplay(object, visible);
}

void DramaResource::SetVisibleOnCovered(bool visible)
{
    SetVisibleChara(visible);
    SetVisibleBackground(visible);
}

void DramaResource::SetVisibleChara(bool visible) { UIUtil::SetDisplay(DramaChara, visible); }
void DramaResource::SetVisibleBackground(bool visible) { UIUtil::SetDisplay(DramaBackground, visible); }
// A part that isn't bound counts as inactive, here and for the background.
bool DramaResource::IsActiveChara() const { return DramaChara && DramaChara->GetSceneObject()->IsActive(); }
bool DramaResource::IsActiveBackground() const
{
    return DramaBackground && DramaBackground->GetSceneObject()->IsActive();
}

} // namespace App
