#include "base/Vec.h"

Vec3 Quat::ToEuler() const {
    float sinX = std::clamp(2 * (w * x - y * z), -1.f, 1.f);
    Vec3 angles;
    if (std::abs(sinX) > 0.999999f) { // straight up or down: z is taken as part of y
        angles = {std::copysign(90.f, sinX), 2 * std::atan2(y, w) * Degrees, 0};
    } else {
        angles = {std::asin(sinX) * Degrees, std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) * Degrees,
                  std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) * Degrees};
    }
    for (int i = 0; i < 3; i++) {
        angles[i] = std::fmod(angles[i], 360.f);
        if (angles[i] < 0) angles[i] += 360.f;
        if (angles[i] >= 360.f) angles[i] = 0;
    }
    return angles;
}

Mat4 Mat4::Transposed() const {
    Mat4 r;
    for (int c = 0; c < 4; c++)
        for (int row = 0; row < 4; row++) r.m[row][c] = m[c][row];
    return r;
}

Mat4 Mat4::Inverse() const {
    const float* a = Data();
    float s[6] = {a[0] * a[5] - a[1] * a[4], a[0] * a[6] - a[2] * a[4], a[0] * a[7] - a[3] * a[4],
                  a[1] * a[6] - a[2] * a[5], a[1] * a[7] - a[3] * a[5], a[2] * a[7] - a[3] * a[6]};
    float c[6] = {a[8] * a[13] - a[9] * a[12],  a[8] * a[14] - a[10] * a[12], a[8] * a[15] - a[11] * a[12],
                  a[9] * a[14] - a[10] * a[13], a[9] * a[15] - a[11] * a[13], a[10] * a[15] - a[11] * a[14]};
    float det = s[0] * c[5] - s[1] * c[4] + s[2] * c[3] + s[3] * c[2] - s[4] * c[1] + s[5] * c[0];
    Mat4 r;
    if (det == 0) {
        for (Vec4& column : r.m) column = {};
        return r;
    }
    float k = 1 / det;
    r.m[0] = Vec4(a[5] * c[5] - a[6] * c[4] + a[7] * c[3], -a[1] * c[5] + a[2] * c[4] - a[3] * c[3],
                  a[13] * s[5] - a[14] * s[4] + a[15] * s[3], -a[9] * s[5] + a[10] * s[4] - a[11] * s[3]) *
             k;
    r.m[1] = Vec4(-a[4] * c[5] + a[6] * c[2] - a[7] * c[1], a[0] * c[5] - a[2] * c[2] + a[3] * c[1],
                  -a[12] * s[5] + a[14] * s[2] - a[15] * s[1], a[8] * s[5] - a[10] * s[2] + a[11] * s[1]) *
             k;
    r.m[2] = Vec4(a[4] * c[4] - a[5] * c[2] + a[7] * c[0], -a[0] * c[4] + a[1] * c[2] - a[3] * c[0],
                  a[12] * s[4] - a[13] * s[2] + a[15] * s[0], -a[8] * s[4] + a[9] * s[2] - a[11] * s[0]) *
             k;
    r.m[3] = Vec4(-a[4] * c[3] + a[5] * c[1] - a[6] * c[0], a[0] * c[3] - a[1] * c[1] + a[2] * c[0],
                  -a[12] * s[3] + a[13] * s[1] - a[14] * s[0], a[8] * s[3] - a[9] * s[1] + a[10] * s[0]) *
             k;
    return r;
}

Mat4 Mat4::Translate(Vec3 by) {
    Mat4 r;
    r.m[3] = Vec4(by, 1);
    return r;
}

Mat4 Mat4::Scale(Vec3 by) {
    Mat4 r;
    for (int i = 0; i < 3; i++) r.m[i][i] = by[i];
    return r;
}

Mat4 Mat4::Rotate(Quat q) {
    Mat4 r;
    r.m[0] = Vec4(q * Vec3::Right(), 0);
    r.m[1] = Vec4(q * Vec3::Up(), 0);
    r.m[2] = Vec4(q * Vec3::Forward(), 0);
    return r;
}

Mat4 Mat4::Place(Vec3 position, Quat rotation, Vec3 scale) {
    Mat4 r = Rotate(rotation);
    for (int i = 0; i < 3; i++) r.m[i] = r.m[i] * scale[i];
    r.m[3] = Vec4(position, 1);
    return r;
}

Mat4 Mat4::Perspective(float verticalDegrees, float aspect, float near, float far) {
    float f = 1 / std::tan(verticalDegrees * Radians / 2);
    Mat4 r;
    r.m[0] = {f / aspect, 0, 0, 0};
    r.m[1] = {0, f, 0, 0};
    r.m[2] = {0, 0, (far + near) / (near - far), -1};
    r.m[3] = {0, 0, 2 * far * near / (near - far), 0};
    return r;
}

Mat4 Mat4::Orthographic(float left, float right, float bottom, float top, float near, float far) {
    Mat4 r;
    r.m[0] = {2 / (right - left), 0, 0, 0};
    r.m[1] = {0, 2 / (top - bottom), 0, 0};
    r.m[2] = {0, 0, -2 / (far - near), 0};
    r.m[3] = {-(right + left) / (right - left), -(top + bottom) / (top - bottom), -(far + near) / (far - near), 1};
    return r;
}

Bounds Bounds::Under(const Mat4& m) const {
    Vec3 newHalf;
    for (int row = 0; row < 3; row++)
        newHalf[row] = std::abs(m[0][row]) * half.x + std::abs(m[1][row]) * half.y + std::abs(m[2][row]) * half.z;
    return {m.Point(centre), newHalf};
}
