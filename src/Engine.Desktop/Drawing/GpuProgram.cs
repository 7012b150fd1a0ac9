/*
 * Builds a shader program from two sources and passes values to its uniforms. Look up a location
 * once with Uniform, then call Use before Set, because OpenGL writes uniforms to the program in
 * use.
 */
using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Cindertide.Engine.Desktop;

/// <summary>A pair of shaders with its settings.</summary>
internal sealed unsafe class GpuProgram : IDisposable
{
    private readonly uint id;

    public GpuProgram(string vertexShader, string fragmentShader)
    {
        fixed (byte* vertex = Terminated(vertexShader), fragment = Terminated(fragmentShader))
            id = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
    }

    public void Use() => Rlgl.EnableShader(id);

    /// <summary>
    /// Gives -1 for a name the linked program does not have; OpenGL ignores values set there.
    /// </summary>
    public int Uniform(string name)
    {
        fixed (byte* text = Terminated(name))
            return Rlgl.GetLocationUniform(id, (sbyte*)text);
    }

    public void Set(int uniform, float value) => Rlgl.SetUniform(uniform, &value, (int)ShaderUniformDataType.Float, 1);

    public void Set(int uniform, Vector2 value) => Rlgl.SetUniform(uniform, &value, (int)ShaderUniformDataType.Vec2, 1);

    public void Set(int uniform, Vector4 value) => Rlgl.SetUniform(uniform, &value, (int)ShaderUniformDataType.Vec4, 1);

    public void Dispose() => Rlgl.UnloadShaderProgram(id);

    /// <summary>
    /// The native side reads up to a zero byte, which .NET strings do not pass on by themselves.
    /// </summary>
    private static byte[] Terminated(string text) => Encoding.ASCII.GetBytes(text + '\0');
}
