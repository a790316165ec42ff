/*
 * Declares a banner with a picture and a button, whose taps go to a public callback.
 */
#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class CommonBanner final : public QelComponent
{
public:
    // Looked up at the tap itself, so it can be replaced after the banner was created.
    Callback<void()> OnTapBanner;

    void Initialize(const std::shared_ptr<const Picture>& sprite, bool buttonEnable);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_bannerImage, _bannerButton)); }
    void WhenCreated() override;

    Handle<Image> _bannerImage;
    Handle<AppButton> _bannerButton;
};

} // namespace App
