#pragma once
#include "engine/ClipPlayer.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// One step of what a story asks for: somebody who has to be there, or a mark that is set when the step is done.
class CharacterConditionIcon final : public QelComponent
{
public:
    enum class DispMode
    {
        Chara,
        StepAchieved,
        StepNowAchieve,
        StepBlank
    };

    struct Setting
    {
        Handle<SceneObject> Parent; // of the character's icon
        CharacterConditionIcon::DispMode DispMode = CharacterConditionIcon::DispMode::Chara;
        int64_t CharaId = 0;
        bool UseSmallIcon = false; // for the caller; the icon looks the same
        bool ConditionDramaReaded = false, ConditionCharaExists = false;
        bool CharaAutoDisplay = false;
        bool NowOpen = false; // the step that opens now
        bool Suspend = false; // the player has the character, who is away
    };

    void Setup(const Setting& setting);
    void Display();
    bool IsLoadFinished() const;
    bool ConditionClear() const { return _conditionClear; } // after Display, of a character
    void SetCharaDisplay(bool onOff);
    void SetStepIconAchieve();
    void SetStepIconBlank();

    void PlayNowOpen();
    void PlayNowOpenLoop();
    void PlayAchieve();
    void PlayNext(bool unlock);
    void ResetNowOpen() { _setting.NowOpen = false; }
    void SkipAnim();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override { Prepare(); }
    void Prepare();
    void DisplayChara();
    void PlayClip(const std::string& name);

    Handle<SceneObject> _objLock, _objCantUseL, _objCantUseS, _objStepAchieve, _objStepBlank, _objAchieveEff,
        _objEffBlank, _objCommonBase, _objIconBase, _iconRoot, _iconParent01, _iconParent02;
    Handle<ClipPlayer> _animEff;
    Handle<CharacterIcon> _charaIcon;
    Handle<QelUIColorExchange> _achieveFrame;
    Setting _setting;
    std::string _nowAnimStateName; // the clip that was played last
    bool _initialized = false, _conditionClear = false;
};

} // namespace App
