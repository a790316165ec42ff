#pragma once
#include "battle/objects/AreaObjects.hpp"
#include "core/actor/SerializedSingletonActor.hpp"
#include "engine/Template.hpp"

namespace App
{

class BlowBombObject;
class BpObject;
class BpProviderObject;
class BuffAreaObject;
class DebuffAreaObject;
class LinkObject;
class StatusAilmentObject;

// Puts things on the field of a fight, and has the areas among them work on those whose turn begins or ends.
class BattleObjectManager final : public SerializedSingletonActor<BattleObjectManager>
{
public:
    static constexpr size_t DamageAreaCountMax = 5, HealAreaCountMax = 1; // the oldest one gives way

    BattleObjectManager() : SerializedSingletonActor(ActorGroup::System) {}

    // ---- areas that skills leave; places are on the ground

    DamageAreaObject* CreateDamageAreaObject(
        Vector3 place, EntityStatus* owner, int64_t attributionSetKeyId, int64_t rateValue, float radius);
    HealAreaObject* CreateHealAreaObject(
        Vector3 place, EntityStatus* owner, int64_t rateValue, int64_t turnNum, float radius);
    void RemoveBattleObject(); // all of them
    void RemoveBattleObject(const EntityStatus* owner);
    Routine CheckDamageArea(Handle<CharacterActor> character); // as its turn begins
    void CheckHealArea(CharacterActor& character); // as it ends
    void UpdateHealAreaTurn(const EntityStatus* owner);

    // ---- what needs room of its own, on the free cell that is nearest; none without any

    BpObject* CreateBpObject(Vector3 place);
    BpProviderObject* CreateBpProviderObject(Vector3 place);
    BlowBombObject* CreateBlowBombObject(Vector3 place);
    // One for the first rate, two for the second, and so on. Sparks fly there, then it is seen.
    void CreateBpObjects(const EntityActor& from, std::initializer_list<double> rates);

    // ---- what others step on

    BuffAreaObject* CreateBuffAreaObject(Vector3 place);
    DebuffAreaObject* CreateDebuffAreaObject(Vector3 place);
    StatusAilmentObject* CreateStatusAilmentObject(Vector3 place);

    LinkObject* CreateLinkObject(SceneObject* node, CharacterActor* owner); // moves with that part of its model

private:
    void Bind(SceneFields& fields) override;
    static Routine SendSparks(Handle<SceneObject> from, Handle<SceneObject> to);
    template <class T>
    T* Create(const Ref<const Template>& source, Vector3 place, SceneObject* parent = nullptr);
    template <class T>
    T* CreateOnCell(const Ref<const Template>& source, Vector3 place);

    // The battle goes on without any of them; then nobody sees what lies there.
    Ref<const Template> _buffAreaObject, _debuffAreaObject, _damageAreaObject, _healAreaObject, _blowBombObject;
    Ref<const Template> _statusAilmentObject, _bpProviderObject, _bpObject, _linkObject;
    std::vector<Handle<DamageAreaObject>> _damageAreaObjectList; // the oldest first
    std::vector<Handle<HealAreaObject>> _healAreaObjectList;
};

} // namespace App
