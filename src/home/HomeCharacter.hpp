#pragma once
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"

namespace App
{

// Who is at home: one after the other of those whom the player has asked in, with the view behind them and something to
// say.
class HomeCharacter final : public QelComponent
{
public:
    Callback<void(Ref<const Template> background)> OnSetBackgroundObj;
    Callback<void()> OnDispArrow;

    void Initialize(); // brings in whoever's turn it is
    bool IsReady() const;
    void PlayVoice(bool isTap); // the next line
    void ChangeNextStyle();
    void ChangePrevStyle();
    void ForceClose(); // the balloon
    void ResetStyleIdx();
    int64_t GetCurrentStyleId() const { return _dispStyleId; }
    int64_t GetCurrentImageId() const { return _imageId; }
    static void StopVoice();

private:
    void Bind(SceneFields& fields) override;

    int64_t _dispStyleId = 0, _imageId = 0;
};

} // namespace App
