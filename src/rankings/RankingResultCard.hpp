#pragma once
#include "audio/AudioManager.hpp"
#include "core/QelComponent.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// Base of whatever a result shows: it comes, stays until the player taps OK, and goes. Its clips are "Default", "Loop"
// and "Out".
class RankingResultCard : public QelComponent
{
public:
    void PlayOut() { UIUtil::PlaySafe(_animation, "Out"); }
    bool IsTapOk() const { return _isTapOk; }

protected:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_okButton, _animation)); }
    void WhenCreated() override
    {
        UIUtil::AddListener(_okButton, {this, [this] { _isTapOk = true; }});
    }

    Routine ComeIn(SeMap::BundleCue sound) // from then on OK can be tapped
    {
        _isTapOk = false;
        UIUtil::SetButtonInteractable(_okButton, false);
        AudioManager::PlaySe(sound);
        co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
        StartLoop();
        co_yield Frame();
        UIUtil::SetButtonInteractable(_okButton, true);
    }
    Routine WaitForOk()
    {
        while (!_isTapOk)
            co_yield Frame();
    }
    Routine GoOut() { return UIUtil::WaitForPlayAnimation(_animation, "Out"); }
    virtual void StartLoop() { UIUtil::PlaySafe(_animation, "Loop"); }

private:
    Handle<AppButton> _okButton;
    Handle<ClipPlayer> _animation;
    bool _isTapOk = false;
};

} // namespace App
