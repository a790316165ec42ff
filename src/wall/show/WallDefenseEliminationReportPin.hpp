#pragma once
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/EnemyIcon.hpp"

namespace App
{

// A foe on the way to the end of the storm: wall/ReportPin.json
class WallDefenseEliminationReportPin final : public QelComponent
{
public:
    enum class PinCondition
    {
        Unknown,
        Next,
        Clear
    };

    void Initialize(PinCondition condition);
    void SetLevel(int64_t level); // none below 1
    void SetEnemy(int64_t enemyId);
    void Change(PinCondition next); // from one look to the other
    bool IsIdle() const; // it looks as it should

private:
    struct Package // how it looks in one condition
    {
        Handle<ClipPlayer> Animation; // "In", "Loop", "Out"
        Handle<Label> Level;
        Handle<EnemyIcon> Icon; // where a face is shown

        void Bind(SceneFields& fields)
        {
            fields.Bind(NAMED(Animation, Level));
            fields.BindOptional(NAMED(Icon));
        }
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_packages)); }
    Routine PlayChange(PinCondition next);

    std::vector<Package> _packages; // by PinCondition
    PinCondition _current{};
    bool _isChanging = false;
};

} // namespace App
