#pragma once
#include "battle/productions/strokes/BurstSlashNotes.hpp"
#include "records/master/skill_names.hpp"

namespace App
{

struct AnimEventInfo;
class BurstSlashMain;
class CharacterActor;
class EntityActor;
class OverDriveSystem;
class SpellData;
class SpellMain;

// What a skill may put before its blows or between them: a scene of its own, a game of the hand. Where the battle's
// scene has no place for one, the skill goes on without. Part of BattleCore.
class BattleInterludes
{
public:
    bool HasOverDriveCutScene() const { return _overDriveSystem != nullptr; }
    Routine CreateOverDriveCutScene(CharacterActor* characterActor) const; // until its blow
    Routine EndOverDriveDamage() const;
    void UnloadOverDriveCutScene() const; // also in the middle of it

    Handle<SpellMain> CreateSpellMain(const Ref<const MstSkillSpellElementRecord>& spellElementRecord);
    void DestroySpellMain();
    bool IsSpell() const { return _spellMain != nullptr; } // the player draws
    static Handle<SpellData> CreateSpellData(const MstSkillSpellElementRecord& spellElementRecord, SceneObject* root);

    void CreateBurstSlashMain(const AnimEventInfo& animEventInfo, EntityActor* target);
    void DestroyBurstSlash();
    bool IsBurstSlash() const { return _burstSlashMain != nullptr; }
    BurstSlashNotes::Result GetBurstSlashResult(int32_t index) const; // of that blow

protected:
    void BindInterludes(SceneFields& fields);

private:
    Handle<OverDriveSystem> _overDriveSystem;
    Handle<SceneObject> _nullSpell, _nullBurstSlash;
    Handle<SpellMain> _spellMain;
    Handle<BurstSlashMain> _burstSlashMain;
};

} // namespace App
