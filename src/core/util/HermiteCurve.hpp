#pragma once
#include "core/App.hpp"
#include "engine/Maths.hpp"

namespace App
{

// A curve between two points that leaves and arrives along given tangents; beyond its ends it goes on straight.
class HermiteCurve
{
public:
    HermiteCurve(Vector3 startPos, Vector3 startTangent, Vector3 endPos, Vector3 endTangent)
    {
        SetParam(startPos, startTangent, endPos, endTangent);
    }

    void SetParam(Vector3 startPos, Vector3 startTangent, Vector3 endPos, Vector3 endTangent);

    // The curve itself follows when UpdateCoefs() is called.
    Vector3 StartPos, StartTangent, EndPos, EndTangent;
    void UpdateCoefs();

    Vector3 GetPos(float t, bool isClamp01 = false) const; // t runs from 0 to 1
    Vector3 GetTangent(float t, bool isClamp01 = false) const;

private:
    Vector3 _square, _cube; // of t; the other two coefficients are the start and its tangent
    Vector3 _start, _slope;
};

} // namespace App
