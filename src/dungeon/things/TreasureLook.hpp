#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// How something that can be taken looks: closed, while it is taken, and afterwards.
class TreasureLook : public DungeonLabelActor
{
public:
    SceneObject* NormalNode() const { return _normalNode; }
    SceneObject* DebriNode() const { return _debriNode; }
    SceneObject* GetNode() const { return _getNode; }
    void StartGetEffect(bool dispItem); // also shows what was in it
    void StartGetRescueRecovery() { ShowInstead(_getRescueRecoverNode); }
    void StartGetRescuePowerUp() { ShowInstead(_getRescuePowerUpNode); }

protected:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    virtual void ShowItem(bool) {}
    void ShowInstead(SceneObject* look) const; // of the closed one

private:
    Handle<SceneObject> _normalNode, _debriNode, _getNode, _getRescueRecoverNode, _getRescuePowerUpNode;
    Handle<ClipPlayer> _getAnim;
    bool _playGetAnimation = false;
};

// A chest.
class DungeonTreasureEffect final : public TreasureLook
{
public:
    enum class ModelType
    {
        None,
        EventItem,
        Recover,
        Hourglass,
        Invisible,
        Feather,
        RescueItem,
        Gold,
        SpiritMaterial,
        WeaponMaterialBlue,
        WeaponMaterialGreen,
        WeaponMaterialRed
    };

    void StartGetGold() { ShowInstead(_getGoldNode); }
    void StartGetSpiritMaterial() { ShowInstead(_getSpiritMaterialNode); }
    void SetModelType(ModelType type); // what rises out of it

private:
    void Bind(SceneFields& fields) override;
    void ShowItem(bool isShown) override;

    std::vector<Handle<SceneObject>> _itemModel; // by type
    Handle<SceneObject> _itemNode, _getGoldNode, _getSpiritMaterialNode;
};

// Something that lies there without a chest.
class DungeonTreasureItem final : public TreasureLook
{
private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;

    Handle<SceneObject> _itemModel;
};

} // namespace App
