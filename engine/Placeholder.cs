namespace Quorvale.Engine;

