/*
 * Shows one step of a story's conditions, either as a character's face or as a mark that is blank
 * or achieved. Setup stores the setting and starts the face, Display then turns on the parts that
 * fit it, and the Play methods run clips on top. They all read the stored setting, so Setup has to
 * come first. The name of the last clip is shared by Setup, which puts a used icon to rest, and
 * SkipAnim, which jumps to the clip's end.
 */
#include "kit/icons/CharacterConditionIcon.hpp"

#include "audio/AudioManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CharacterConditionIcon)

void CharacterConditionIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_objLock, _objStepAchieve, _objStepBlank, _objAchieveEff, _objEffBlank, _objCommonBase,
        _objIconBase, _iconRoot, _iconParent01, _iconParent02, _animEff, _charaIcon));
    fields.BindOptional(NAMED(_objCantUseL, _objCantUseS, _achieveFrame));
}

// Runs once, from WhenCreated or from Setup, whichever is first. Without the flag, a WhenCreated
// that came after Setup would hide the face again.
void CharacterConditionIcon::Prepare()
{
    if (std::exchange(_initialized, true))
        return;
    UIUtil::SetDisplay(_charaIcon, false);
    for (SceneObject* object : {_objLock, _objCantUseL, _objCantUseS, _objStepAchieve, _objStepBlank, _objAchieveEff,
             _objCommonBase, _objIconBase})
        UIUtil::SetDisplay(object, false);
}

void CharacterConditionIcon::Setup(const Setting& setting)
{
    Prepare();
    _setting = setting;
    if (!_nowAnimStateName.empty()) // a row of a list shows somebody else
        PlayClip("Rest");
    const bool isChara = _setting.DispMode == DispMode::Chara;
    _iconRoot->SetParent(isChara ? _iconParent02 : _iconParent01, false);
    if (!isChara)
        return;
    UIUtil::SetDisplay(_charaIcon, true);
    _charaIcon->InitializeByCharaId(_setting.Parent, _setting.CharaId, _setting.CharaAutoDisplay);
}

void CharacterConditionIcon::Display()
{
    UIUtil::SetDisplay(_objCommonBase, true);
    UIUtil::SetDisplay(_objIconBase, true);
    if (_setting.DispMode == DispMode::Chara)
        DisplayChara();
    else if (_setting.DispMode == DispMode::StepAchieved)
        SetStepIconAchieve();
    else
        SetStepIconBlank();
}

void CharacterConditionIcon::DisplayChara()
{
    const bool isThere = _setting.ConditionCharaExists, isRead = _setting.ConditionDramaReaded;
    UIUtil::SetDisplay(_objLock, !isThere);
    // Grey if the character is missing, or is away while the drama is still unread. Once the drama
    // is read, being away no longer greys the face.
    _charaIcon->SetSaturateStrength(!isThere || (!isRead && _setting.Suspend) ? 1 : 0);
    if (isRead)
        SetStepIconAchieve();
    else
        SetStepIconBlank();
    _conditionClear = isThere && isRead;
}

bool CharacterConditionIcon::IsLoadFinished() const
{
    // The step marks load no face, so they count as finished at once.
    return _setting.DispMode != DispMode::Chara || _charaIcon->IsLoadFinished();
}

void CharacterConditionIcon::SetCharaDisplay(bool onOff)
{
    if (_setting.DispMode == DispMode::Chara)
        _charaIcon->SetIconDisplay(onOff);
}

void CharacterConditionIcon::SetStepIconAchieve()
{
    UIUtil::SetDisplay(_objStepAchieve, true);
    UIUtil::SetDisplay(_objStepBlank, false);
    if (_achieveFrame)
        _achieveFrame->ChangeColor("Active");
}

void CharacterConditionIcon::SetStepIconBlank()
{
    UIUtil::SetDisplay(_objStepAchieve, false);
    UIUtil::SetDisplay(_objStepBlank, true);
    if (_achieveFrame)
        _achieveFrame->ChangeColor("Blank");
}

// Clips should be started through here, since SkipAnim and Setup know only the name stored by it.
void CharacterConditionIcon::PlayClip(const std::string& name)
{
    UIUtil::Restart(_animEff, name);
    _nowAnimStateName = name;
}

void CharacterConditionIcon::PlayNowOpen()
{
    // After ResetNowOpen this and PlayNowOpenLoop do nothing until another Setup sets the flag.
    if (!_setting.NowOpen)
        return;
    AudioManager::Instance()->PlaySe(SeMap::BundleCue::Se_Unlock_02);
    PlayClip("NextAppeal");
    UIUtil::SetDisplay(_objEffBlank, false);
}

void CharacterConditionIcon::PlayNowOpenLoop()
{
    if (!_setting.NowOpen)
        return;
    PlayClip("NextLoop");
    UIUtil::SetDisplay(_objEffBlank, false);
}

void CharacterConditionIcon::PlayAchieve()
{
    UIUtil::SetDisplay(_objStepBlank, false);
    PlayClip("Default");
    UIUtil::SetDisplay(_objAchieveEff, true);
    if (_achieveFrame)
        _achieveFrame->ChangeColor("Active");
    AudioManager::Instance()->PlaySe(SeMap::BundleCue::Se_StoryStepIcon_Clear_01);
}

void CharacterConditionIcon::PlayNext(bool unlock)
{
    // Only a step set up as StepBlank can be announced as next; the lock stays visible unless
    // `unlock` is given.
    if (_setting.DispMode != DispMode::StepBlank)
        return;
    PlayClip("Next");
    UIUtil::SetDisplay(_objLock, !unlock);
}

void CharacterConditionIcon::SkipAnim()
{
    // A normalized time of 1 is the clip's end. Nothing happens if no clip was played or the
    // animation isn't visible.
    if (!_nowAnimStateName.empty() && UIUtil::IsDisplayHierarchy(_animEff))
        UIUtil::SetNormalizedTime(_animEff, _nowAnimStateName, 1);
}

} // namespace App
