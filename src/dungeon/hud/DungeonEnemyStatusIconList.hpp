#pragma once
#include "core/QelComponent.hpp"
#include "dungeon/foes/DungeonEnemyDefine.hpp"
#include "engine/camera/Camera.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// The marks over one foe. What it does hides what it is.
class DungeonEnemyStatusIcon final : public QelComponent
{
public:
    void SetActionFound() { ShowAction(_found); }
    void SetActionCall() { ShowAction(_call); }
    void SetActionNotFound() { ShowAction(_question); }
    void SetActionOff();
    void SetRare(bool isShown);
    void SetBaAlert(int32_t lv);
    void SetStatusLv(int32_t addLv); // whether the place makes it stronger or weaker

private:
    struct AnimationData
    {
        Handle<SceneObject> Obj;
        Handle<ClipPlayer> Anim;
        void Bind(SceneFields& fields) { fields.Bind(NAMED(Obj, Anim)); }
        bool IsShown() const { return Obj && Obj->IsActive(); }
        void Show();
        void Hide();
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenEnabled() override;
    void ShowAction(AnimationData& mark);
    bool IsFree() const; // for a mark of what it is

    Handle<Image> _statusImage;
    std::string _goodIcon, _badIcon; // pictures
    Handle<Label> _textBALevel;
    AnimationData _found, _call, _question, _baAlert, _rare;
    bool _reserveBaAlert = false, _reserveEscape = false; // to be seen again
};

// Hangs over a foe, and knows what it did last.
class DungeonEnemyStatusIconList final : public QelComponent
{
public:
    void SetDisplay(bool isShown);
    void SetPos(const Camera* targetCamera, const SceneObject* target);
    void SetActionStatus(DungeonEnemyDefine::ActionStatus status);
    void SetLvAdd(int32_t addLv);
    void SetRare(bool isShown);
    void SetBaAlert(int32_t lv);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _iconRoot;
    Handle<DungeonEnemyStatusIcon> _statusIcon;
    DungeonEnemyDefine::ActionStatus _lastActionStatus{};
    bool _rareDisplayStatus = false;
};

} // namespace App
