#pragma once

/// To the nearest whole number, halves to the even one: 0.5 gives 0, 1.5 gives 2. What does not fit gives the nearest
/// number that does; "not a number" gives 0.
int RoundToEven(double value);

/// Equal but for what single precision loses: compares to a millionth of the larger one, at least of 1.
bool NearlyEqual(float left, float right);
