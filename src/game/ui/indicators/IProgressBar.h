#pragma once

/// A control that displays a fraction from 0 to 1.
class IProgressBar {
public:
    virtual float Percentage() const = 0;
    virtual void SetPercentage(float percentage) = 0;

protected:
    ~IProgressBar() = default;
};
