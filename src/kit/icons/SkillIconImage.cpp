/*
 * Loads a skill's main and second pictures one after the other and shows marks for its traits.
 * Initialize notes the skill and sets the marks at once, then sends the state machine to Init,
 * where the routine UpdateInit does the loading over several frames.
 */
#include "kit/icons/SkillIconImage.hpp"

#include "data/queries/skill/MstSkillRecordExtensions.hpp"
#include "records/master/skill.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SkillIconImage)

void SkillIconImage::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullMain, _imageMain));
    fields.BindOptional(NAMED(_nullIconRoot, _nullSub, _imageSub, _nullArea, _nullSpell, _nullBurstSlash));
}

void SkillIconImage::WhenCreated()
{
    UIUtil::SetDisplay(_nullMain, false);
    UIUtil::SetDisplay(_nullSub, false);
    _stateMachine.Register(State::Init, {this, &SkillIconImage::UpdateInit});
    // The Init routine is registered only here, so a skill given earlier has to be started now.
    if (_skillId > 0) // it was told before it was seen
        _stateMachine.Restart();
}

void SkillIconImage::Initialize(const ClientSkillRecord& skill)
{
    const MstSkillRecord* record = skill.SkillRecord;
    if (!record)
        return;
    // A skill with AfterReleased that isn't released yet gets no second picture.
    _isValidSub = record->SubIconType == MstSkillSubIconTypeEnum::Always
        || (record->SubIconType == MstSkillSubIconTypeEnum::AfterReleased && skill.IsReleased());
    _skillId = record->Id;
    UIUtil::SetDisplay(_nullArea, !IsSingleAttack(record));
    UIUtil::SetDisplay(_nullSpell, GetSpellId(record) > 0);
    UIUtil::SetDisplay(_nullBurstSlash, GetBurstSlashId(record) > 0);
    // A load may still be under way for the last skill, so Init is begun anew rather than entered.
    if (_stateMachine.IsState(State::Init))
        _stateMachine.Restart();
    else
        _stateMachine.Next(State::Init);
}

void SkillIconImage::SetIconDisplay(bool enable) { UIUtil::SetDisplay(_nullIconRoot, enable); }

Routine SkillIconImage::UpdateInit()
{
    // Both old pictures are let go and hidden first, so that they don't stand for the new skill
    // while it loads.
    _loadInfoMain.Unload();
    _loadInfoSub.Unload();
    UIUtil::SetDisplay(_nullMain, false);
    UIUtil::SetDisplay(_nullSub, false);

    SpriteManager::SetSkillIcon(_imageMain, _skillId, _loadInfoMain);
    if (_loadInfoMain.LoadState)
        co_yield _loadInfoMain.LoadState;
    // Shown only if a picture has really arrived.
    UIUtil::SetDisplay(_nullMain, bool(_imageMain->GetPicture()));
    if (_isValidSub && _imageSub)
    {
        SpriteManager::SetSkillSubIcon(_imageSub, _skillId, _loadInfoSub);
        if (_loadInfoSub.LoadState)
            co_yield _loadInfoSub.LoadState;
        UIUtil::SetDisplay(_nullSub, bool(_imageSub->GetPicture()));
    }
    _stateMachine.Next(State::Loop);
}

} // namespace App
