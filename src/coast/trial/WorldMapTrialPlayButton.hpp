#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "kit/marks/CommonInfoTimeLimit.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The way to the coats that can be tried on, with one of them and how long it is there: coast/TrialPlayButton.json
class WorldMapTrialPlayButton final : public QelComponent
{
public:
    Callback<void()> OnTapButton;

    void UpdateUi(); // hidden while there is none

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _styleImage, _commonInfoTimeLimit)); }
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<Image> _styleImage;
    Handle<CommonInfoTimeLimit> _commonInfoTimeLimit;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
