#pragma once
#include "art/living/LivingPicture.hpp"
#include "dialogs/TaskComponent.hpp"
#include "records/master/player_style_names.hpp"

namespace App
{

// Base of what the tailor offers for one coat. It plays in, does one thing at a time, and goes when the player has had
// enough, or by itself when there is nothing to offer.
class StarWindow : public TaskComponent
{
public:
    Callback<void()> OnTranslateShop;
    Callback<void(bool enable, int64_t styleId, int64_t count)> OnUpdateHeaderStarOfFate;

    void Open(int64_t styleId); // unless it is open
    void Close(); // while it is idle
    bool IsOpen() const { return _styleId > 0; }
    int64_t StyleId() const { return _styleId; } // 0 while it is closed

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    virtual bool Initialize() = 0; // shows the coat; false: there is nothing to offer
    virtual Routine Execute() = 0;
    virtual void HideHeader() { OnUpdateHeaderStarOfFate(false, 0, 0); }

    Ref<const MstPlayerStyleRecord> Style() const;
    void ShowPicture(int64_t imageId) { _styleImage->Show(imageId); }
    void ShowStarOfFate(); // in the header
    void UpdateShopButton();
    Routine PlayOut();

    Handle<AppButton> _executeButton;

private:
    Routine PlayIn();
    void Leave();

    Handle<AppButton> _toShopButton, _cancelButton;
    Handle<LivingPicture> _styleImage;
    Handle<SceneObject> _bgKeyCharacter; // behind somebody on whom a town's ending turns
    Handle<ClipPlayer> _animation; // "Default", "Out"
    int64_t _styleId = 0;
};

} // namespace App
