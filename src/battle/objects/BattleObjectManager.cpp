/*
 * Creates the objects that lie on the battlefield, each with a status of its own that is entered
 * in BattleCore. Damage and heal areas are also kept in lists, which limit their number and let
 * the turn checks reach them. CheckDamageArea() and CheckHealArea() apply them to one character,
 * while UpdateHealAreaTurn() counts heal areas down and removes those that have run out. The other
 * objects are handed to the caller and not kept here.
 */
#include "battle/objects/BattleObjectManager.hpp"

#include "art/models/ActorModelUtil.hpp"
#include "battle/flow/NormalBattleSystem.hpp"
#include "battle/objects/FieldObjects.hpp"
#include "battle/objects/ZoneObjects.hpp"
#include "battle/rules/status/ObjectEntityStatus.hpp"
#include "core/Message.hpp"
#include "data/queries/LotterySource.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(BattleObjectManager)

void BattleObjectManager::Bind(SceneFields& fields)
{
    // A template may be absent, and Create() then builds a bare scene object in its stead.
    fields.BindOptional(NAMED(_buffAreaObject, _debuffAreaObject, _damageAreaObject, _healAreaObject, _blowBombObject,
        _statusAilmentObject, _bpProviderObject, _bpObject, _linkObject));
}

// Takes the place as it will be set, so callers whose place lacks the core's Offset() add it
// first. Without a parent the object goes under the core's object root.
template <class T>
T* BattleObjectManager::Create(const Ref<const Template>& source, Vector3 place, SceneObject* parent)
{
    const auto core = BattleCore::Instance();
    SceneObject* root = parent ? parent : core->ObjectRoot();
    T* object =
        source ? static_cast<T*>(Instantiate<T>(source, root)) : (new SceneObject("Object", root))->template Add<T>();
    object->GetTransform()->SetPosition(place);
    const Ref<EntityStatus> status = MakeRef<ObjectEntityStatus>();
    // Actor and core both hold the status before Reset() runs. The caller's own Initialize() or
    // SetOwner() comes after all this.
    object->SetStatus(status);
    core->Add(status);
    status->Reset();
    return object;
}

// Returns null when the core finds no free place, so callers have to check. The search uses the
// place without the offset, which is added to its result.
template <class T>
T* BattleObjectManager::CreateOnCell(const Ref<const Template>& source, Vector3 place)
{
    const auto core = BattleCore::Instance();
    const auto free = core->GetFreePlace(place);
    return free ? Create<T>(source, *free + core->Offset()) : nullptr;
}

// ---- areas

namespace
{

// Kills the areas that isMeant picks and takes them off the list. Handles already gone null are
// dropped too, and isMeant is not asked about them.
template <class T>
void Remove(std::vector<Handle<T>>& areas, const auto& isMeant)
{
    std::erase_if(areas,
        [&](const Handle<T>& area)
        {
            if (area && !isMeant(*area))
                return false;
            if (area)
                area->Kill();
            return true;
        });
}

// Call it before adding an area. It gives up one at most, which is enough because each creation
// adds just one: with five damage areas lying there, a sixth kills the first.
template <class T>
void MakeRoom(std::vector<Handle<T>>& areas, size_t most)
{
    // Lost areas must not count, or a living one would be killed for no need.
    std::erase(areas, nullptr);
    if (areas.size() < most)
        return;
    areas.front()->Kill();
    areas.erase(areas.begin());
}

} // namespace

DamageAreaObject* BattleObjectManager::CreateDamageAreaObject(
    Vector3 place, EntityStatus* owner, int64_t attributionSetKeyId, int64_t rateValue, float radius)
{
    MakeRoom(_damageAreaObjectList, DamageAreaCountMax);
    auto* area = Create<DamageAreaObject>(_damageAreaObject, place + BattleCore::Instance()->Offset());
    area->Initialize(owner, attributionSetKeyId, rateValue, radius);
    _damageAreaObjectList.push_back(area);
    return area;
}

HealAreaObject* BattleObjectManager::CreateHealAreaObject(
    Vector3 place, EntityStatus* owner, int64_t rateValue, int64_t turnNum, float radius)
{
    MakeRoom(_healAreaObjectList, HealAreaCountMax);
    auto* area = Create<HealAreaObject>(_healAreaObject, place + BattleCore::Instance()->Offset());
    area->Initialize(owner, rateValue, turnNum, radius);
    _healAreaObjectList.push_back(area);
    return area;
}

void BattleObjectManager::RemoveBattleObject()
{
    const auto all = [](const AreaObject&) { return true; };
    Remove(_damageAreaObjectList, all);
    Remove(_healAreaObjectList, all);
}

void BattleObjectManager::RemoveBattleObject(const EntityStatus* owner)
{
    // Compares the owner by identity, so areas of others on the same side stay.
    const auto isTheirs = [owner](const AreaObject& area) { return area.Owner() == owner; };
    Remove(_damageAreaObjectList, isTheirs);
    Remove(_healAreaObjectList, isTheirs);
}

Routine BattleObjectManager::CheckDamageArea(Handle<CharacterActor> character)
{
    constexpr float ReadSeconds = 2;
    // The |= below does not cut short, so each remaining area works even after one has hurt the
    // character.
    bool isHurt = false;
    for (const auto& area : std::vector(_damageAreaObjectList)) // whoever falls takes theirs along
        isHurt |= area && area->CheckDamage(*character);
    // One message is enough however many areas did harm, and without a battle system the damage
    // stands but no window appears.
    if (const auto system = NormalBattleSystem::Instance(); system && isHurt)
        co_yield system->WaitForBattleInfoWindow(
            "", Message::Get(MstMessageTypeEnum::BattleMsgDamageArea, {character->Status->GetName()}), ReadSeconds);
}

void BattleObjectManager::CheckHealArea(CharacterActor& character)
{
    // Runs over a copy, so the list may change while a heal is carried out; an area gone in the
    // meantime is skipped.
    for (const auto& area : std::vector(_healAreaObjectList))
        if (area)
            area->CheckDamage(character);
}

// Counts first and removes afterwards, so the list keeps its shape during the loop. An area with 2
// turns left survives the owner's first call and is killed at the second.
void BattleObjectManager::UpdateHealAreaTurn(const EntityStatus* owner)
{
    for (const auto& area : _healAreaObjectList)
        if (area)
            area->UpdateTurn(owner);
    Remove(_healAreaObjectList, [](const AreaObject& area) { return !area.IsValid(); });
}

// ---- what needs room of its own

BpObject* BattleObjectManager::CreateBpObject(Vector3 place) { return CreateOnCell<BpObject>(_bpObject, place); }

BpProviderObject* BattleObjectManager::CreateBpProviderObject(Vector3 place)
{
    return CreateOnCell<BpProviderObject>(_bpProviderObject, place);
}

BlowBombObject* BattleObjectManager::CreateBlowBombObject(Vector3 place)
{
    return CreateOnCell<BlowBombObject>(_blowBombObject, place);
}

// The position of a rate is also the number of points it stands for. With {0.5, 0.45, 0.05},
// drawing the second entry gives Id 2 and so two points.
void BattleObjectManager::CreateBpObjects(const EntityActor& from, std::initializer_list<double> rates)
{
    std::vector<CommonRateLottery> counts;
    for (const double rate : rates)
        counts.push_back({{.Rate = rate}, int64_t(counts.size()) + 1});
    // The lottery is drawn once, as the loop starts. Each point looks for its own free cell, and
    // where there is none the point and its sparks are left out.
    for (int64_t left = LotteryUtil::RateLottery(counts).Id; left > 0; --left)
        if (BpObject* point = CreateBpObject(from.GetPosition()))
            Run(SendSparks(from.GetSceneObject(), point->GetSceneObject()));
}

Routine BattleObjectManager::SendSparks(Handle<SceneObject> from, Handle<SceneObject> to)
{
    constexpr int32_t Sparks = 16;
    // The point already exists while the sparks fly; just its renderers are off until they have
    // arrived.
    ActorModelUtil::SetRendererEnable(to, false);
    co_yield BattleCore::Instance()->CreateOverDrivePoint(from, Sparks, to->GetTransform()->Position() + Up);
    ActorModelUtil::SetRendererEnable(to, true);
}

// ---- what others step on

BuffAreaObject* BattleObjectManager::CreateBuffAreaObject(Vector3 place)
{
    return Create<BuffAreaObject>(_buffAreaObject, place + BattleCore::Instance()->Offset());
}

DebuffAreaObject* BattleObjectManager::CreateDebuffAreaObject(Vector3 place)
{
    return Create<DebuffAreaObject>(_debuffAreaObject, place + BattleCore::Instance()->Offset());
}

StatusAilmentObject* BattleObjectManager::CreateStatusAilmentObject(Vector3 place)
{
    return Create<StatusAilmentObject>(_statusAilmentObject, place + BattleCore::Instance()->Offset());
}

LinkObject* BattleObjectManager::CreateLinkObject(SceneObject* node, CharacterActor* owner)
{
    // With the node as parent the link follows the model. The node's position is used as it is,
    // without the core's offset.
    LinkObject* link = Create<LinkObject>(_linkObject, node->GetTransform()->Position(), node);
    // Until the owner is set, IsValidTarget() refuses everyone and hits go nowhere.
    link->SetOwner(owner);
    return link;
}

} // namespace App
