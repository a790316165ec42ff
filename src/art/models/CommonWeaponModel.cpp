/*
 * Loads a weapon's main and sub model, hangs each at the point for its category and has a camera
 * draw them into a texture. Initialize drops the old weapon, starts both loads and sends the state
 * machine back to Init. From there EachFrame takes it through Wait, where the loads are awaited
 * and Place builds the copies, to Idle, which is what Ready reports.
 */
#include "art/models/CommonWeaponModel.hpp"

#include "art/models/WeaponModelController.hpp"
#include "assets/AssetManager.hpp"
#include "base/Format.hpp"
#include "core/define/LayerDefine.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "engine/space/MeshRenderer.hpp"
#include "records/master/model.hpp"
#include "records/master/weapon.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CommonWeaponModel)

namespace
{

constexpr int PictureSize = 1024, Samples = 4;

// None for a missing row or an id of 0 or less; the later steps take that as a hand without a
// model.
Ref<LoadState<Template>> LoadModel(const MstWeaponModelRecord* model)
{
    return model && model->Id > 0 ? AssetManager::Instance()->Load<Template>("3D/Weapon/Prefab/" + model->Path)
                                  : nullptr;
}

// The field is emptied before the unload, so clearing twice unloads once.
void Unload(Ref<LoadState<Template>>& state)
{
    if (const auto old = std::exchange(state, nullptr))
        old->Unload();
}

} // namespace

void CommonWeaponModel::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_camera3D, _modelTransform, _subModelTransform));
}

void CommonWeaponModel::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &CommonWeaponModel::UpdateInit});
    // UpdateWait and UpdateIdle are virtual: called through these pointers, a derived class's
    // override runs.
    _stateMachine.Register(State::Wait, {this, &CommonWeaponModel::UpdateWait});
    _stateMachine.Register(State::Idle, {this, &CommonWeaponModel::UpdateIdle});
}

void CommonWeaponModel::WhenDestroyed() { Clear(); }

void CommonWeaponModel::Clear()
{
    Unload(_mainLoadState);
    Unload(_subLoadState);
    for (const auto& model : {_modelObj, _subModelObj})
        if (model)
            model->Destroy();
}

void CommonWeaponModel::Initialize(int64_t weaponId)
{
    Clear();
    _weaponId = weaponId;
    // Both stages go dark here, and Place lights only one that gets a model. A weapon without a
    // sub model thus leaves that side off.
    SetSceneObjectActive(_modelTransform, false);
    SetSceneObjectActive(_subModelTransform, false);
    const auto& master = Master();
    const auto weapon = weaponId > 0 ? master.Get<MstWeaponRecord>().Get(weaponId) : nullptr;
    _mainLoadState = LoadModel(App::GetWeaponModel(weapon, master));
    _subLoadState = LoadModel(App::GetSubWeaponModel(weapon, master));
    // Made once and kept for later weapons, so a screen that already shows the picture needn't
    // fetch another.
    if (!_renderTexture)
        _renderTexture = std::make_shared<DrawTarget>(PictureSize, PictureSize, Samples);
    _camera3D->Target = _renderTexture;
    _isInit = true;
    // In Init the routine is already waiting for _isInit, so setting the flag is enough. From Wait
    // or Idle it has to start over.
    if (_stateMachine.IsState(State::Init))
        return;
    _stateMachine.Next(State::Init);
}

// Holds only until the first Initialize. The flag stays set after that, and later rounds pass
// straight through.
Routine CommonWeaponModel::UpdateInit()
{
    while (!_isInit)
        co_yield Frame();
    _stateMachine.Next(State::Wait);
}

Routine CommonWeaponModel::UpdateWait()
{
    // Both loads are already under way, so awaiting them one after the other costs no extra time.
    for (const auto& load : {_mainLoadState, _subLoadState})
        if (load)
            co_yield load;
    const WeaponAssetData models{.Right = _mainLoadState ? _mainLoadState->Result() : nullptr,
        .Left = _subLoadState ? _subLoadState->Result() : nullptr};
    _modelObj = Place(models.GetMain(), _modelTransform);
    _subModelObj = Place(models.GetSub(), _subModelTransform);
    _stateMachine.Next(State::Idle);
}

// Gives none, and leaves the stage dark, when the template, the stage, the weapon's row or a
// fitting point is missing.
Handle<SceneObject> CommonWeaponModel::Place(const Ref<const Template>& source, SceneObject* points) const
{
    const auto weapon = Master().Get<MstWeaponRecord>().Get(_weaponId);
    if (!source || !points || !weapon)
        return nullptr;
    // Category 3 becomes "03", and the first child whose name contains that is taken. A point's
    // name must therefore not contain another category's two digits.
    const std::string category = Format("{0:D2}", {weapon->CategoryId});
    const auto point = std::ranges::find_if(
        points->Children(), [&](const SceneObject* child) { return child->Name.find(category) != std::string::npos; });
    if (point == points->Children().end())
        return nullptr;
    points->SetActive(true);
    SceneObject* const model = Instantiate(source, *point);
    SetLayerRecursively(model, LayerDefine::UI);
    for (const auto& renderer : model->GetAllInChildren<MeshRenderer>(true))
        renderer->CastsShadow = false; // it hangs in the air
    if (const auto controller = model->Get<WeaponModelController>())
        controller->AdjustCenter();
    return model;
}

} // namespace App
