#pragma once
#include "dialogs/Screen.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// What there is to know of a place on the coast, until the player taps: coast/SpotInfoWindow.json
class WorldMapSpotInfoWindow final : public Screen
{
public:
    Callback<void()> OnClose; // its owner takes it away

    void Initialize(const Text& name, const Text& info, std::shared_ptr<const Picture> sprite);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { Do({this, &WorldMapSpotInfoWindow::GoOut}); }
    Routine ComeIn();
    Routine GoOut();

    Handle<ClipPlayer> _animation; // "In", "Loop", "Out"
    Handle<Label> _spotNameText, _spotInfoText;
    Handle<Image> _backgroundImage;
    Handle<AppButton> _touchBlock;
};

} // namespace App
