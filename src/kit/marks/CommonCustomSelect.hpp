#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How many were picked from a list, of how many that may be.
class CommonCustomSelect final : public QelComponent
{
public:
    void Initialize(int maxNum); // below 1: any number
    void SetSelectNum(int num);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _select, _selectMax;
    Handle<Label> _selectNum, _totalNum, _selectMaxNum, _totalMaxNum;
    int _maxNum = 0;
    bool _isCounted = false;
};

} // namespace App
