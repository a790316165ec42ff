/*
 * Starts and ends the scenes and hand games that a skill can run, and passes their answers back to
 * the battle. BindInterludes takes the overdrive system and two templates from the scene.
 * Overdrive calls go straight to that system, while spells and burst slashes are made from their
 * template on request, kept in a handle and given their data. The Destroy methods and
 * GetBurstSlashResult work on the handle that the last Create left, so Create comes first.
 */
#include "battle/world/BattleInterludes.hpp"

#include "battle/productions/overdrive/OverDriveSystem.hpp"
#include "battle/productions/spell/SpellMain.hpp"
#include "battle/productions/strokes/BurstSlashMain.hpp"
#include "battle/world/BattleCore.hpp"
#include "records/master/skill.hpp"

namespace App
{

void BattleInterludes::BindInterludes(SceneFields& fields)
{
    // Optional, because a battle's scene may lack any of these; the methods below test for null
    // for that reason.
    fields.BindOptional(NAMED(_overDriveSystem, _nullSpell, _nullBurstSlash));
}

// ---- the scene of an overdrive

Routine BattleInterludes::CreateOverDriveCutScene(CharacterActor* characterActor) const
{
    return _overDriveSystem ? _overDriveSystem->Initialize(characterActor) : Routine();
}

Routine BattleInterludes::EndOverDriveDamage() const
{
    return _overDriveSystem ? _overDriveSystem->EndOverDriveDamage() : Routine();
}

void BattleInterludes::UnloadOverDriveCutScene() const
{
    if (_overDriveSystem)
        _overDriveSystem->Unload();
}

// ---- games of the hand

Handle<SpellMain> BattleInterludes::CreateSpellMain(const Ref<const MstSkillSpellElementRecord>& spellElementRecord)
{
    // While there is a template, each call makes a new object and the handle moves on to it.
    // Without one the handle stays as it was, and a null handle is returned as it is.
    if (_nullSpell)
        _spellMain = BattleCore::Create<SpellMain>(_nullSpell);
    if (_spellMain)
        _spellMain->Initialize(spellElementRecord);
    return _spellMain;
}

void BattleInterludes::DestroySpellMain()
{
    if (_spellMain)
        _spellMain->GetSceneObject()->Destroy();
}

Handle<SpellData> BattleInterludes::CreateSpellData(
    const MstSkillSpellElementRecord& spellElementRecord, SceneObject* root)
{
    return ObjectPoolManager::CreateResourcesComponent<SpellData>("battle/spell/" + spellElementRecord.Path, root);
}

void BattleInterludes::CreateBurstSlashMain(const AnimEventInfo& animEventInfo, EntityActor* target)
{
    if (_nullBurstSlash)
        _burstSlashMain = BattleCore::Create<BurstSlashMain>(_nullBurstSlash);
    if (_burstSlashMain)
        _burstSlashMain->Initialize(animEventInfo, target);
}

void BattleInterludes::DestroyBurstSlash()
{
    if (_burstSlashMain)
        _burstSlashMain->GetSceneObject()->Destroy();
}

BurstSlashNotes::Result BattleInterludes::GetBurstSlashResult(int32_t index) const
{
    // None also stands for there being no burst slash at all.
    return _burstSlashMain ? _burstSlashMain->GetResult(index) : BurstSlashNotes::Result::None;
}

} // namespace App
