using Lampwarren.Engine.Platform;

namespace Lampwarren.Tests.Support;

/// <summary>
/// Behaves like a graphics driver that has only the functions of OpenGL 3.3. Drivers on developers' machines have newer functions, too, so a call that
/// fails on the players' machines would work there. If a test needs a function that isn't in this list, add it only if OpenGL 3.3 has it. Otherwise
/// try another overload of the C# method, which may call an older function.
/// </summary>
internal static class OldOpenGlDriver
{
    private static readonly HashSet<string> SupportedFunctionNames = [.. """
        glActiveTexture glAttachShader glBindBuffer glBindFramebuffer glBindTexture glBindVertexArray glBlendFunc glBufferData
        glClear glClearColor glClearDepth glColorMask glCompileShader glCopyTexSubImage3D glCreateProgram glCreateShader
        glDeleteFramebuffers glDeleteShader glDeleteTextures glDepthFunc glDepthMask glDepthRange glDetachShader glDisable
        glDrawElements glEnable glEnableVertexAttribArray glFramebufferTexture2D glFramebufferTextureLayer glGenBuffers
        glGenFramebuffers glGenTextures glGenVertexArrays glGetProgramInfoLog glGetProgramiv glGetShaderInfoLog glGetShaderiv
        glGetUniformLocation glLinkProgram glPixelStorei glReadPixels glScissor glShaderSource glTexImage2D glTexImage3D
        glTexParameteri glTexSubImage2D glTexSubImage3D glUniform1f glUniform1i glUniform2f glUniform3f glUniform4f glUniform4fv
        glUseProgram glVertexAttribPointer glViewport
        """.Split()];

    public static nint FindFunction(string function) => SupportedFunctionNames.Contains(function) ? GlContext.FindFunction(function) : 0;
}
