#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The ways to more points, laid out for one, two or three of them.
class StoryTourTopPointBanner final : public QelComponent
{
public:
    struct Banner
    {
        std::string Name, PicturePath;
        Callback<void()> OnClick;
    };

    void Initialize(const std::vector<Banner>& banners);
    void SetLock(size_t banner, bool isLocked);
    void SetPointGetEnd(bool isEnd); // points are no longer given

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_bannerButtons, _bannerImages, _bannerNames, _lockDisplayObjects, _getPointEnd));
    }

    std::vector<Handle<AppButton>> _bannerButtons;
    std::vector<Handle<Image>> _bannerImages;
    std::vector<Handle<Label>> _bannerNames;
    std::vector<Handle<SceneObject>> _lockDisplayObjects;
    Handle<SceneObject> _getPointEnd;
};

} // namespace App
