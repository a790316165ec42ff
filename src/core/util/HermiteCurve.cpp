/*
 * Turns two end points and their tangents into the coefficients of a cubic in t, so that a query
 * only has to evaluate a polynomial. Between 0 and 1 queries read those stored coefficients,
 * outside they read the public ends directly, so the two fit together only after UpdateCoefs() has
 * run.
 */
#include "core/util/HermiteCurve.hpp"

#include "core/util/MathUtil.hpp"

namespace App
{

void HermiteCurve::SetParam(Vector3 startPos, Vector3 startTangent, Vector3 endPos, Vector3 endTangent)
{
    StartPos = startPos;
    StartTangent = startTangent;
    EndPos = endPos;
    EndTangent = endTangent;
    UpdateCoefs();
}

void HermiteCurve::UpdateCoefs()
{
    const Vector3 way = EndPos - StartPos;
    _start = StartPos;
    _slope = StartTangent;
    // Chosen so that at t = 1 the four coefficients add up to EndPos and the derivative to
    // EndTangent.
    _square = way * 3 - EndTangent - StartTangent * 2;
    _cube = way * -2 + EndTangent + StartTangent;
}

Vector3 HermiteCurve::GetPos(float t, bool isClamp01) const
{
    if (isClamp01)
        t = MathUtil::Clamp(t, 0.0f, 1.0f);
    if (t <= 0)
        return StartPos + StartTangent * t;
    if (t >= 1)
        return EndPos + EndTangent * (t - 1);
    return _cube * t * t * t + _square * t * t + _slope * t + _start;
}

Vector3 HermiteCurve::GetTangent(float t, bool isClamp01) const
{
    if (isClamp01)
        t = MathUtil::Clamp(t, 0.0f, 1.0f);
    if (t <= 0)
        return StartTangent;
    if (t >= 1)
        return EndTangent;
    return _cube * 3 * t * t + _square * 2 * t + _slope;
}

} // namespace App
