#pragma once
#include "dialogs/CoverScreen.hpp"
#include "drama/player/DramaScreenTap.hpp"
#include "drama/stage/DramaResources.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

class DramaBackground;
class DramaBondPointUp;
class DramaCamera;
class DramaChara;
class DramaCharaEffect;
class DramaCharaIcon;
class DramaChoices;
class DramaCutIn;
class DramaDepthOfField;
class DramaEffect;
class DramaFaceVariant;
class DramaKeyword;
class DramaKeywordChoice;
class DramaKeywordCollect;
class DramaKeywordUpgrade;
class DramaLogWindow;
class DramaMovie;
class DramaNospoilersIcon;
class DramaNotification;
class DramaOption;
class DramaOptionMovie;
class DramaOverlayEffect;
class DramaOverlayImage;
class DramaPart;
class DramaPosition;
class DramaPostProcessing;
class DramaProps;
class DramaResourceHolder;
class DramaTalk;
class DramaUI;

// The root of a story's scene: everything that its commands can move. Each field is called like its class.
class DramaResource final : public QelComponent
{
public:
    Handle<DramaScreenTap> ScreenTap;
    Handle<App::DramaUI> DramaUI;
    Handle<App::DramaPosition> DramaPosition;
    Handle<App::DramaTalk> DramaTalk;
    Handle<App::DramaChara> DramaChara;
    Handle<App::DramaBackground> DramaBackground;
    Handle<App::DramaCamera> DramaCamera;
    Handle<Camera> UiCamera;
    Handle<App::DramaEffect> DramaEffect;
    Handle<App::DramaPostProcessing> DramaPostProcessing;
    Handle<App::DramaChoices> DramaChoices;
    Handle<App::DramaOverlayEffect> DramaOverlayEffect;
    Handle<App::DramaCharaIcon> DramaCharaIcon;
    Handle<App::DramaMovie> DramaMovie;
    Handle<App::DramaOverlayImage> DramaOverlayImage;
    Handle<App::DramaProps> DramaProps;
    Handle<App::DramaDepthOfField> DramaDepthOfField;
    Handle<App::DramaCutIn> DramaCutIn;
    Handle<App::DramaBondPointUp> DramaBondPointUp;
    Handle<App::DramaNotification> DramaNotification;
    Handle<App::DramaOption> DramaOption;
    Handle<App::DramaOptionMovie> DramaOptionMovie;
    Handle<App::DramaFaceVariant> DramaFaceVariant;
    Handle<App::DramaKeywordCollect> DramaKeywordCollect;
    Handle<App::DramaKeywordChoice> DramaKeywordChoice;
    Handle<App::DramaKeywordUpgrade> DramaKeywordUpgrade;
    Handle<App::DramaCharaEffect> DramaCharaEffect;
    Handle<App::DramaKeyword> DramaKeyword;
    Handle<App::DramaResourceHolder> DramaResourceHolder;
    Handle<App::DramaLogWindow> DramaLogWindow;
    Handle<App::DramaNospoilersIcon> DramaNospoilersIcon;
    Handle<Image> CharaRenderImage; // shows what the stage's camera sees
    Handle<Image> BgRenderImage; // the blurred screen behind a simple talk
    Handle<SceneObject> DefaultLight;
    Handle<App::CoverScreen> CoverScreen; // while the story is being skipped

    void Setup(bool isAdventure); // before the first command
    void Clear(); // after the last one

    // Who takes the assets of these kinds, for templates and for pictures.
    template <class T>
    std::map<DramaResourceType, IDramaResourceLoadable<T>*> GetResources() const
    {
        std::map<DramaResourceType, IDramaResourceLoadable<T>*> loadable;
        for (IDramaResource* resource : AllResources())
            if (auto* found = dynamic_cast<IDramaResourceLoadable<T>*>(resource))
                loadable.emplace(found->Type, found);
        return loadable;
    }

    void SetVisible(bool visible); // the controls
    void SetVisibleOnCovered(bool visible); // people and places, while a picture covers them
    void SetVisibleChara(bool visible);
    void SetVisibleBackground(bool visible);
    bool IsActiveChara() const;
    bool IsActiveBackground() const;

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;
    std::vector<IDramaResource*> AllResources() const;
    std::vector<DramaPart*> AllParts() const; // those that are there

    std::vector<Handle<SceneObject>> _visibleObjs; // come and go with the controls
};

} // namespace App
